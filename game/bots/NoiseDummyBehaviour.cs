using Borvane.Game.Character;
using Borvane.Game.Combat;

namespace Borvane.Game.Bots;

/// <summary>For tests of noise: makes a bot whose mind is disabled fire straight ahead at regular intervals.</summary>
public sealed class NoiseDummyBehaviour : Component
{
    private const float Ahead = 1;

    private readonly CompositeDisposable firing = [];

    public float FiringDurationSeconds { get; init; } = 1;

    public float FiringIntervalSeconds { get; init; } = 3;

    /// <summary>Gives the bot the weapon, and starts to fire. Calling it again restarts the intervals.</summary>
    public void StartRandomFiringWithWeapon(WeaponAbilityScriptableObject weapon)
    {
        var character = Get<PlayerEntity>()!;
        character.CharacterInventory.OnPickupWeapon(weapon);
        firing.Clear();
        World.Every(FiringIntervalSeconds)
            .Do(_ => character.BotBehaviour.CastForward(BotAbilityType.Weapon, Ahead))
            .SelectMany(_ => World.After(FiringDurationSeconds))
            .Listen(this, firing, _ => character.BotBehaviour.StopCast());
    }

    protected override void Disabled() => firing.Clear();
}
