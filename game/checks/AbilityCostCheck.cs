using Borvane.Game.Abilities;

namespace Borvane.Game.Checks;

/// <summary>Checks that the cost of an ability is an instant effect that only subtracts.</summary>
public sealed class AbilityCostCheck : IContentCheck
{
    public void Check(AssetStore assets, ContentReport report)
    {
        foreach (var ability in assets.All<AbstractAbilityScriptableObject>())
        {
            if (ability.Cost is not { GameplayEffect: var cost })
                continue;

            if (cost.DurationPolicy != DurationPolicy.Instant
                || !Array.TrueForAll(cost.Modifiers, modifier => modifier is { ModifierOperator: AttributeModifierType.Add, Multiplier: < 0 }))
                report.Error(ability, "Cost", "must be an instant effect that only subtracts");
        }
    }
}
