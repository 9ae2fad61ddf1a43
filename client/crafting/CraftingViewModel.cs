using Borvane.Client.Inventory;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Game.Core;
using Borvane.Protocol.Assets;
using Borvane.Protocol.Crafting;

namespace Borvane.Client.Crafting;

/// <summary>The kinds of crafting, each with its own question.</summary>
public enum CraftingType
{
    Shell = 0,
    Blueprint = 1,
    Perk = 2,
}

/// <summary>
/// Crafts something from a recipe. It asks for a confirmation, closes, sends what the player has chosen, and shows the result,
/// or why the request has failed.
/// </summary>
public abstract class CraftingViewModel : PopUpViewModel
{
    private readonly Navigator navigator;
    private readonly ReactiveProperty<InventoryItemBluePrint?> blueprintItem = new();

    /// <param name="navigator">The navigator of the popup itself.</param>
    /// <param name="subNavigator">The navigator of popups that open over it.</param>
    /// <param name="overlayNavigator">The navigator of the overlay that covers both while the inventory changes.</param>
    protected CraftingViewModel(IRoute popupRoute, Navigator navigator, Navigator subNavigator, Navigator overlayNavigator)
        : base(popupRoute)
    {
        this.navigator = navigator;
        SubNavigator = subNavigator;
        this.WhenActivated((CompositeDisposable group) =>
        {
            ServiceLocator.Resolve<ErrorMessageBroker>().RegisterHandler<ApiException>(ErrorMessageHelper.HandleApiError).AddTo(group);
            FollowInventory(overlayNavigator, group);
            group.Add(Disposable.Create(() => subNavigator.NavigateAndReset()));
        });
    }

    /// <summary>The recipe, which the player owns.</summary>
    public IReadOnlyReactiveProperty<InventoryItemBluePrint?> BlueprintItem => blueprintItem;

    /// <summary>Whether there is enough of everything.</summary>
    public ReactiveProperty<bool> CanCraft { get; } = new();

    protected Navigator SubNavigator { get; }

    protected IInventoryService Inventory { get; } = ServiceLocator.Resolve<IInventoryService>();

    /// <summary>The kind of crafting, and the term on the button that confirms it.</summary>
    protected virtual (CraftingType Type, string OkTerm) Kind => (CraftingType.Shell, ScriptTerms.btn_craft);

    /// <summary>Shows the popup. Emits true once the player has seen the result, and false if the player declines.</summary>
    public virtual IObservable<bool> Show(InventoryItem blueprint) => Observable.Defer(() =>
    {
        CraftingRequest? request = null;
        blueprintItem.Value = (InventoryItemBluePrint)blueprint;
        return ShowPopUp(new() { PopupActions = GenericPopupActions.Close | GenericPopupActions.Ok }, navigator)

            // The request is built now, as what the player has chosen is lost when the popup closes.
            .Do(isWanted => request = isWanted ? BuildRequest() : null)
            .TakeLast(1)
            .SelectMany(isWanted => isWanted ? Craft(request).Select(_ => true) : Observable.Return(false));
    });

    /// <summary>Asks whether the player is sure. The popup can't be used until that is answered.</summary>
    public IObservable<bool> ShowCraftingConfirmationPopup()
    {
        var (type, okTerm) = Kind;
        return WaitFor(ServiceLocator.Resolve<ICraftingConfirmationViewModel>().Show(new(type, this, ScriptTerms.btn_cancel, okTerm), SubNavigator));
    }

    protected abstract IEnumerable<Asset> GetCraftingRequestInputItems();

    protected virtual uint GetCraftQuantity() => 1;

    /// <summary>Shows information about an item.</summary>
    /// <param name="label">The term of an additional text, if there is one.</param>
    protected void Explain(InventoryItemViewModel cell, CompositeDisposable group, string? label = null) =>
        WaitFor(ServiceLocator.Resolve<ItemInfoViewModel>().Show(cell, SubNavigator, label)).Listen(this, group, static _ => { });

    /// <summary>Returns null when the request can't be built.</summary>
    private CraftingRequest? BuildRequest()
    {
        try
        {
            return new()
            {
                Recipe = blueprintItem.Value!.ToAsset().AssetId,
                CraftingMaterials = { GetCraftingRequestInputItems() },
                CraftQuantity = GetCraftQuantity(),
            };
        }
        catch (Exception error)
        {
            World.Current.Log.Exception(error, this);
            World.Current.Log.Error("Caught exception, returning CraftingStatus.InsufficientMaterials");
            return null;
        }
    }

    private IObservable<Unit> Craft(CraftingRequest? request) => request is null
        ? CraftingOutcome.ShowError(CraftingStatus.InsufficientMaterials)
        : CraftingOutcome.Settle(blueprintItem.Value!.BlueprintData!, request);

    /// <summary>
    /// Covers everything for a moment when the inventory changes, so that the player doesn't press something that has just
    /// changed.
    /// </summary>
    private void FollowInventory(Navigator overlayNavigator, CompositeDisposable group)
    {
        if (!ServiceLocator.TryResolve<RefreshInventoryOverlayViewModel>(out var overlay))
            return;

        IRoute?[] Layers() => [PopupRoute, SubNavigator.CurrentRoute.Value, ServiceLocator.Resolve<ErrorPopupManager>().PopupViewModel.PopupRoute];
        Inventory.Inventory.Skip(1)
            .Select(_ => Observable.Defer(() => overlay.Show(overlayNavigator, Layers())).SelectMany(_ => overlay.Hide(overlayNavigator, Layers())))
            .SwitchFirst()
            .Listen(this, group, static _ => { });
        group.Add(Disposable.Create(() =>
        {
            if (overlay.IsShowing.Value)
                overlay.Hide(overlayNavigator, null);
        }));
    }
}
