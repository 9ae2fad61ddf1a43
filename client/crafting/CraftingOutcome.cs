using Borvane.Client.Rewards;
using Borvane.Client.Ui;
using Borvane.Game.Core;
using Borvane.Protocol.Crafting;

namespace Borvane.Client.Crafting;

/// <summary>Shows what came of a recipe, or of a crate that was opened.</summary>
internal static class CraftingOutcome
{
    public static IObservable<Unit> Show(BlueprintData blueprint, CraftingResponse reply)
    {
        if (reply.Status is not (CraftingStatus.CraftSuccess or CraftingStatus.CraftFailure))
            return ShowError(reply.Status);

        // Whoever has left the lobby finds it in his bag.
        if (!ServiceLocator.TryResolve<IRewardsViewModel>(out var rewards))
            return Observable.Return(Unit.Default);

        rewards.IsSuccessful.Value = reply.Status == CraftingStatus.CraftSuccess;
        return rewards.Show(blueprint, reply.Results.ToInventoryItems(ServiceLocator.Resolve<IItemRepository>()));
    }

    public static IObservable<Unit> ShowError(CraftingStatus status) => ErrorMessageHelper.ShowErrorMessage(status == CraftingStatus.InsufficientMaterials
        ? ScriptTerms.ui_crafting_service_insufficient_materials_error
        : ScriptTerms.ui_crafting_service_general_error);
}
