using Borvane.Client.Rewards;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Game.Core;
using Borvane.Protocol.Crafting;

namespace Borvane.Client.Crafting;

/// <summary>Shows what came of a recipe, or of a crate that was opened.</summary>
internal static class CraftingOutcome
{
    /// <summary>Asks for it, and shows what there is or says why there is nothing.</summary>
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
        // Whoever has left the lobby finds it in his bag.
        if (!ServiceLocator.TryResolve<IRewardsViewModel>(out var rewards))
            return Observable.Return(Unit.Default);

        rewards.IsSuccessful.Value = reply.Status == CraftingStatus.CraftSuccess;
        return rewards.Show(blueprint, reply.Results.ToInventoryItems(ServiceLocator.Resolve<IItemRepository>()));
    }
}
