using Borvane.Client.Ui;
using Borvane.Game.Core;

namespace Borvane.Client.Inventory;

/// <summary>Lists what a crate may contain, draw by draw.</summary>
public sealed class RewardsInfoViewModel : PopUpViewModel
{
    private readonly Navigator navigator;
    private readonly ObjectPool<InventoryItemViewModel> inventoryItemViewModelPool = ServiceLocator.Resolve<ObjectPool<InventoryItemViewModel>>();
    private readonly List<DropTableItemProbability> craftingDropTableItemProbabilities = [];
    private readonly ReactiveProperty<IReadOnlyList<IReadOnlyList<InventoryItemViewModel>>> supplyCrateOutcomes = new([]);

    public RewardsInfoViewModel(Navigator navigator, IRoute popupRoute)
        : base(popupRoute)
    {
        this.navigator = navigator;
        this.WhenActivated((CompositeDisposable group) =>
        {
            CloseCommand.Listen(this, group, _ => navigator.NavigateBack());
            BluePrintData.WhereNotNull().Listen(this, group, Update);
            group.Add(Disposable.Create(Release));
        });
    }

    public ReactiveCommand CloseCommand { get; } = new();

    /// <summary>The crate.</summary>
    public ReactiveProperty<BlueprintData?> BluePrintData { get; } = new();

    /// <summary>A list for each draw.</summary>
    public IReadOnlyReactiveProperty<IReadOnlyList<IReadOnlyList<InventoryItemViewModel>>> SupplyCrateOutcomes => supplyCrateOutcomes;

    public void Show(BlueprintData supplyCrateData)
    {
        BluePrintData.Value = supplyCrateData;
        navigator.NavigateTo(PopupRoute);
    }

    private void Update(BlueprintData crate)
    {
        Release();
        var rarities = ServiceLocator.Resolve<IItemRarityClientRepository>();
        var draws = new List<IReadOnlyList<InventoryItemViewModel>>();
        foreach (var result in crate.Results)
        {
            if (result.ItemData is not RangeDropTable table)
            {
                AddDraw(outcomes => result.ItemData.AddOutcomes(outcomes));
                continue;
            }

            foreach (var slot in table.RangeDropTableSlots)
                AddDraw(outcomes => slot.GetDropTableItemProbabilities(outcomes, 1));
        }

        supplyCrateOutcomes.Value = draws;

        void AddDraw(Action<List<DropTableItemProbability>> add)
        {
            craftingDropTableItemProbabilities.Clear();
            add(craftingDropTableItemProbabilities);
            draws.Add([.. craftingDropTableItemProbabilities.Select(each => inventoryItemViewModelPool.GetOutcome(each, rarities))]);
        }
    }

    private void Release()
    {
        var ending = supplyCrateOutcomes.Value;
        supplyCrateOutcomes.Value = [];
        foreach (var cell in ending.SelectMany(draw => draw))
            inventoryItemViewModelPool.Release(cell);
    }
}

/// <summary>Makes the view model of the popup about crates, for all screens.</summary>
public sealed class RewardsInfoPopupViewModelProvider : PopupViewModelProvider<RewardsInfoViewModel>
{
    protected override RewardsInfoViewModel Make() => new(Navigator.Of(Object), PopUpRoute);

    protected override void Created() => ServiceLocator.Register(ViewModel);

    protected override void Destroyed() => ServiceLocator.Unregister(ViewModel);
}
