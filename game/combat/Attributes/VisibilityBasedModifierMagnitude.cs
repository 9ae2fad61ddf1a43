using Borvane.Game.Abilities;
using Borvane.Game.Character;

namespace Borvane.Game.Combat;

/// <summary>
/// A magnitude that applies only while the character is in one of the given visibility states, and is 0 otherwise.
/// </summary>
public sealed class VisibilityBasedModifierMagnitude : ModifierMagnitudeScriptableObject
{
    [Stored]
    private float magnitude;

    [Stored]
    private List<CharacterVisibilityState> visibilityStates = [];

    /// <summary>Applies inside buildings as well.</summary>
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
