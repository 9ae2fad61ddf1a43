using Borvane.Game.Abilities;

namespace Borvane.Game.Character;

/// <summary>A character as effects and other characters see it.</summary>
public interface IPlayerEntity
{
    AbilitySystemCharacter AbilitySystemCharacter { get; }

    IReadOnlyReactiveProperty<bool> HasVictory { get; }

    IReadOnlyReactiveProperty<bool> IsAlive { get; }

    IReadOnlyReactiveProperty<bool> IsAttacking { get; }

    IReadOnlyReactiveProperty<bool> IsThrowingGadget { get; }

    IReadOnlyReactiveProperty<bool> IsDodgeRolling { get; }

    IReadOnlyReactiveProperty<bool> IsCharging { get; }

    IReadOnlyReactiveProperty<bool> IsDashing { get; }

    IReadOnlyReactiveProperty<bool> IsFlyingKicking { get; }

    IReadOnlyReactiveProperty<float> Health { get; }

    IReadOnlyReactiveProperty<float> Armour { get; }
}
