using Borvane.Client.Rewards;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Game.Core;
using Borvane.Protocol.Crafting;

namespace Borvane.Client.Crafting;

/// <summary>Shows the result of crafting, or of opening a crate.</summary>
internal static class CraftingOutcome
{
    /// <summary>Sends the request, then shows the result, or why there is none.</summary>
    public static IObservable<Unit> Settle(BlueprintData blueprint, CraftingRequest request) => ServiceLocator.Resolve<ICraftingService>()
        .Craft(request)
        .Settle(
            static reply => reply.Status is CraftingStatus.CraftSuccess or CraftingStatus.CraftFailure ? null : ShowError(reply.Status),
            reply => Show(blueprint, reply));

    public static IObservable<Unit> ShowError(CraftingStatus status) => ErrorMessageHelper.ShowErrorMessage(status == CraftingStatus.InsufficientMaterials
        ? ScriptTerms.ui_crafting_service_insufficient_materials_error
        : ScriptTerms.ui_crafting_service_general_error);

    private static IObservable<Unit> Show(BlueprintData blueprint, CraftingResponse reply)
    {
        // Outside the lobby, the result can't be shown. The player finds it in the inventory.
        if (!ServiceLocator.TryResolve<IRewardsViewModel>(out var rewards))
            return Observable.Return(Unit.Default);

        rewards.IsSuccessful.Value = reply.Status == CraftingStatus.CraftSuccess;
        return rewards.Show(blueprint, reply.Results.ToInventoryItems(ServiceLocator.Resolve<IItemRepository>()));
    }
}
