using Borvane.Client.Flow;
using Borvane.Client.Rewards;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Game.Core;
using Borvane.Protocol.Assets;
using Borvane.Protocol.Crafting;

namespace Borvane.Client.Inventory;

/// <summary>Opens an owned crate, and shows what was in it or says why not.</summary>
internal static class CrateOpening
{
    /// <param name="owned">What the player has, with which he pays.</param>
    public static IObservable<Unit> Open(InventoryItemBluePrint crate, IReadOnlyList<InventoryItemViewModel> owned)
    {
        if (FindMaterials(crate.BlueprintData!, owned) is not { } materials)
            return ErrorMessageHelper.ShowErrorMessage(ScriptTerms.ui_crafting_service_insufficient_materials_error);

        var request = new CraftingRequest { Recipe = crate.ToAsset().AssetId, CraftQuantity = 1, CraftingMaterials = { materials } };
        return ServiceLocator.Resolve<ICraftingService>().Craft(request)
            .SelectMany(reply => reply.Status switch
            {
                CraftingStatus.CraftSuccess or CraftingStatus.CraftFailure => Show(crate.BlueprintData!, reply),
                CraftingStatus.InsufficientMaterials => ErrorMessageHelper.ShowErrorMessage(ScriptTerms.ui_crafting_service_insufficient_materials_error),
                _ => ErrorMessageHelper.ShowErrorMessage(ScriptTerms.ui_crafting_service_general_error),
            })
            .Catch((WebRequestException error) => ErrorMessageHelper.HandleApiError(new ApiException(error, error.Status)));
    }

    /// <summary>None when something is missing: the backend would only refuse.</summary>
    private static List<Asset>? FindMaterials(BlueprintData crate, IReadOnlyList<InventoryItemViewModel> owned)
    {
        var materials = new List<Asset>();
        foreach (var requirement in crate.Requirements)
        {
            var cell = owned.FirstOrDefault(cell => cell.ItemData!.Id == requirement.ItemData.Id);
            if (cell?.Item is null || cell.Quantity < requirement.Quantity)
                return null;

            materials.Add(cell.Item.ToAsset(requirement.Quantity));
        }

        return materials;
    }

    /// <summary>Whoever has left the lobby finds it in his bag.</summary>
    private static IObservable<Unit> Show(BlueprintData crate, CraftingResponse reply) => ServiceLocator.TryResolve<IRewardsViewModel>(out var rewards)
        ? rewards.Show(crate, reply.Results.ToInventoryItems(ServiceLocator.Resolve<IItemRepository>()))
        : Observable.Return(Unit.Default);
}
