using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Core;

namespace Borvane.Game.Combat;

/// <summary>Flies an aircraft and fires its gun according to its pilot's input. Runs on the server only.</summary>
public sealed class AircraftControl : NetworkComponent
{
    // The dead zone for turning: the square of the stick's deflection on one axis.
    private const float SmallestTurn = 0.1f;

    private readonly CompositeDisposable serverDisposables = [];
    private AircraftBotBehaviour pilot = null!;
    private WeaponManager weapons = null!;

    public required CapsuleMover Mover { get; init; }

    public required AttributeScriptableObject MoveSpeedAttribute { get; init; }

    public required AbilitySystemCharacter Ability { get; init; }

    /// <summary>The gun, which turns to where it fires.</summary>
    public required SceneObject ProjectileMount { get; init; }

    public bool WasAttacking { get; private set; }

    /// <summary>Metres a second.</summary>
    public float MoveSpeed => Ability.CurrentOf(MoveSpeedAttribute);

    protected override void Created()
    {
        pilot = Get<AircraftBotBehaviour>()!;
        weapons = Get<WeaponManager>()!;
    }

    protected override void ServerStarted()
    {
        Mover.IsEnabled = true;

        // Spawned at its caller's height: raise it to its flying height.
        Position = Position with { Y = Mover.Ground };
        ServiceLocator.Resolve<IGameplayTimeService>().OnGameTick.Listen(this, serverDisposables, _ => Tick());
    }

    protected override void ServerStopped()
    {
        serverDisposables.Clear();
        Mover.IsEnabled = false;
        WasAttacking = false;
    }

    private void Tick()
    {
        // Shots are identified by the tick in which they were fired.
        Ability.LastReplicateTick = Time!.LocalTick;
        var record = CheckInput();
        Move(record);
        Turn(record);
        Aim(record);
        if (record.IsReloading)
            weapons.Reload(asServer: true);

        Shoot(record);
    }

    private InputData CheckInput()
    {
        var movement = pilot.GetMovementInput();
        if (movement == Vector2.Zero && !pilot.IsAttacking && !pilot.IsReloading)
            return default;

        return new()
        {
            MoveHorizontal = movement.X,
            MoveVertical = movement.Y,
            CharacterActions = pilot.CharacterActions,
            AttackPosition = pilot.IsAttacking ? pilot.GetAttackPosition() : Vector3.Zero,
            Speed = MoveSpeed,
        };
    }

    private void Move(in InputData record)
    {
        var direction = new Vector3(record.MoveHorizontal, 0, record.MoveVertical).Unit();
        Mover.Move((direction * MoveSpeed + World.Options.Gravity) * (float)Time!.TickDelta);
    }

    private void Turn(in InputData record)
    {
        if (record.IsAttacking)
            Rotation = Rotations.Look((record.AttackPosition - Position).Flat());
        else if (record.MoveHorizontal * record.MoveHorizontal > SmallestTurn || record.MoveVertical * record.MoveVertical > SmallestTurn)
            Rotation = Rotations.Look(new(record.MoveHorizontal, 0, record.MoveVertical));
    }

    private void Aim(in InputData record)
    {
        if (record.IsAttacking)
            ProjectileMount.Rotation = Rotations.Look(record.AttackPosition - ProjectileMount.Position);

        Ability.AbilityOrientation = ProjectileMount.Rotation;
        Ability.AbilityPosition = ProjectileMount.Position;
    }

    /// <summary>Tells the weapon only when the trigger is pressed or released, as it keeps firing in between.</summary>
    private void Shoot(in InputData record)
    {
        if (record.IsAttacking == WasAttacking)
            return;

        WasAttacking = record.IsAttacking;
        if (WasAttacking)
            weapons.Fire(asServer: true);
        else
            weapons.StopFire(asServer: true);
    }
}
