using Borvane.Game.Abilities;

namespace Borvane.Game.Checks;

/// <summary>Finds effects that do nothing, or not what their author meant.</summary>
public sealed class EffectCheck : IContentCheck
{
    public void Check(AssetStore assets, ContentReport report)
    {
        foreach (var effect in assets.All<GameplayEffectScriptableObject>())
        {
            CheckDuration(effect, report);
            CheckModifiers(effect, report);
            var custom = effect.GameplayEffect.CustomModifier;
            if (custom is { CalculateModifier: not null, ModifierMagnitude: null })
                report.Error(effect, "GameplayEffect.CustomModifier", "has no magnitude, so it changes nothing: set one");
        }
    }

    private static void CheckDuration(GameplayEffectScriptableObject effect, ContentReport report)
    {
        var definition = effect.GameplayEffect;
        if (definition.DurationPolicy == DurationPolicy.HasDuration && (definition.DurationModifier is null || definition.DurationMultiplier <= 0))
            report.Error(effect, "GameplayEffect", "has no duration: it needs a DurationModifier and a DurationMultiplier above 0");

        // The duration of a reload is an attribute of its weapon. All others are given in seconds, by the multiplier.
        if (definition.DurationModifier is not (null or FlatModifierMagnitude { Magnitude: 1 } or AttributeBasedModifierMagnitude))
            report.Error(effect, "GameplayEffect.DurationModifier", "must be 'one': the DurationMultiplier gives the seconds");

        if (effect.Period is { Period: <= 0, ExecuteOnApplication: true })
            report.Error(effect, "Period", "never executes: Period must be above 0");
    }

    private static void CheckModifiers(GameplayEffectScriptableObject effect, ContentReport report)
    {
        var isInstant = effect.GameplayEffect.DurationPolicy == DurationPolicy.Instant;
        for (var i = 0; i < effect.GameplayEffect.Modifiers.Length; i++)
        {
            var modifier = effect.GameplayEffect.Modifiers[i];
            var path = $"GameplayEffect.Modifiers[{i}]";
            if (modifier.Attribute is null || modifier.ModifierMagnitude is null)
                report.Error(effect, path, "changes nothing: it needs an Attribute and a ModifierMagnitude");

            if (!isInstant && modifier is { ModifierOperator: AttributeModifierType.Override, Multiplier: 0 })
                report.Error(effect, path, "overrides with 0, which lasting effects can't do: multiply by -1 instead");

            if (effect.Period.Period > 0 && modifier.ModifierMagnitude is not CurveModifierMagnitude)
                report.Error(effect, path, "applies all the time as well as in each period: use a curve that begins at 0");
        }
    }
}
