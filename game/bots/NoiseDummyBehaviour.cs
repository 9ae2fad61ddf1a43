using Borvane.Game.Character;
using Borvane.Game.Combat;

namespace Borvane.Game.Bots;

/// <summary>Beside a bot that thinks nothing: lets it fire ahead in an even rhythm, for whoever listens.</summary>
public sealed class NoiseDummyBehaviour : Component
{
    private const float Ahead = 1;

    private readonly CompositeDisposable firing = [];

    public float FiringDurationSeconds { get; init; } = 1;

    public float FiringIntervalSeconds { get; init; } = 3;

    /// <summary>Gives it the weapon first. A new start takes the place of the last one.</summary>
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
