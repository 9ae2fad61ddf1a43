using Borvane.Game.Abilities;
using Borvane.Game.Character;

namespace Borvane.Game.Combat;

/// <summary>Something while the character is hidden, nothing while it is not.</summary>
public sealed class VisibilityBasedModifierMagnitude : ModifierMagnitudeScriptableObject
{
    [Stored]
    private float magnitude;

    [Stored]
    private List<CharacterVisibilityState> visibilityStates = [];

    /// <summary>Inside a building counts as well.</summary>
    [Stored]
    private bool checkInBuilding;

    public override float? CalculateMagnitude(GameplayEffectSpec spec)
    {
        if (spec.Source?.Get<CharacterVisibility>() is not { } visibility)
            return 0;

        return visibilityStates.Contains(visibility.CharacterVisibilityState)
            || (checkInBuilding && visibility.XrayObject is { IsInInterior: true })
            ? magnitude
            : 0;
    }
}
