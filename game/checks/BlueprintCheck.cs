using Borvane.Game.Combat;
using Borvane.Game.Core;
using Borvane.Protocol.Assets;

namespace Borvane.Game.Checks;

/// <summary>
/// Checks that every recipe can be crafted, that every crate can be opened just once, and that every perk has one upgrade.
/// </summary>
public sealed class BlueprintCheck : IContentCheck
{
    public void Check(AssetStore assets, ContentReport report)
    {
        var upgrades = assets.Get<PerkRepository>("perk_upgrades");
        var shells = assets.Get<ItemRepository>("items").ShellBlueprintId;
        foreach (var blueprint in assets.All<BlueprintData>())
        {
            CheckRates(blueprint, report);
            if (blueprint.ItemId == shells && (blueprint.Requirements.Count, blueprint.Results.Count) != (1, 1))
                report.Error(blueprint, "", "must have one requirement and one result, because its price is shown as a chart");

            if (blueprint.RecipeType == RecipeType.RecipePerk)
                CheckUpgrade(blueprint, upgrades, report);

            if (blueprint.ItemCollection.CollectionType == CollectionType.OffChainSupplyCrate
                && (blueprint.Requirements is not [{ Quantity: 1 } self]
                    || self.ItemData != blueprint
                    || blueprint.Results is not [{ ItemData: RangeDropTable }, ..]))
                report.Error(blueprint, "", "must require one of itself and have a table as its first result, or it could be opened again and again");
        }
    }

    private static void CheckRates(BlueprintData blueprint, ContentReport report)
    {
        if (blueprint.SuccessRate is <= 0 or > 100 || blueprint.CappedSuccessRate < blueprint.SuccessRate || blueprint.CappedSuccessRate > 100)
            report.Error(blueprint, "successRate", "must be above 0 and at most cappedSuccessRate, which must be at most 100");

        if (blueprint.SuccessRateModifierItems is not ([] or [PartsData { CraftingFailureReduction: > 0 }]))
            report.Error(blueprint, "successRateModifierItems", "must be empty or a single part with a CraftingFailureReduction above 0");
    }

    private static void CheckUpgrade(BlueprintData blueprint, PerkRepository upgrades, ContentReport report)
    {
        if (blueprint is not { TokenFungibility: TokenFungibility.Fungible, ItemCollection.CollectionType: CollectionType.OffChainBlueprint }
            || blueprint.Requirements is not [{ ItemData: AbilityItemData perk }, { ItemData.ItemCollection.CollectionType: CollectionType.Currency }])
            report.Error(blueprint, "requirements", "must be the perk, then a currency, and the upgrade must be a Fungible OffChainBlueprint");
        else if (!upgrades.TryGetValue(perk, out var upgrade) || upgrade != blueprint)
            report.Error(blueprint, "", $"is not the upgrade of '{perk}' in '{upgrades}'");
    }
}
