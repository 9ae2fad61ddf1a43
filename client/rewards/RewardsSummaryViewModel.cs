using Borvane.Client.Inventory;
using Borvane.Client.Ui;
using static Borvane.Client.Inventory.InventoryItemViewLayoutGroup;

namespace Borvane.Client.Rewards;

/// <summary>All rewards, page by page.</summary>
public sealed class RewardsSummaryViewModel : PanelViewModel
{
    public const int MAX_DISPLAY_ITEM_COUNT = 12;

    private readonly Navigator navigator;
    private readonly ReactiveProperty<int> pageCount = new();
    private readonly ReactiveProperty<int> totalPageCount = new();
    private readonly ReactiveProperty<IReadOnlyList<InventoryItemViewModel>> inventoryItems = new([]);

    public RewardsSummaryViewModel(Navigator navigator)
        : base(navigator)
    {
        this.navigator = navigator;
        this.WhenActivated((CompositeDisposable group) =>
        {
            var rewards = ServiceLocator.Resolve<IRewardsViewModel>();
            RewardSummaryItemsAdditionalOptions = rewards.RewardSummaryItemsAdditionalOptions;
            totalPageCount.Value = (rewards.Items.Value.Count + MAX_DISPLAY_ITEM_COUNT - 1) / MAX_DISPLAY_ITEM_COUNT;
            pageCount.Value = 1;
            pageCount.Listen(this, group, page => ShowPage(rewards, page, group));
            Collect = new ReactiveCommand().AddTo(group);
            Collect.Listen(this, group, _ =>
            {
                if (pageCount.Value < totalPageCount.Value)
                    pageCount.Value++;
                else
                    rewards.Close?.Execute();
            });
        });
    }

    /// <summary>The current page, counted from 1.</summary>
    public IReadOnlyReactiveProperty<int> PageCount => pageCount;

    public IReadOnlyReactiveProperty<int> TotalPageCount => totalPageCount;

    /// <summary>The items of the current page.</summary>
    public IReadOnlyReactiveProperty<IReadOnlyList<InventoryItemViewModel>> InventoryItems => inventoryItems;

    public IReadOnlyReactiveProperty<ItemViewOptions> RewardSummaryItemsAdditionalOptions { get; private set; } = null!;

    /// <summary>
    /// Shows the next page, or closes the panel after the last one. A new command each time the summary is shown.
    /// </summary>
    public ReactiveCommand Collect { get; private set; } = null!;

    private void ShowPage(IRewardsViewModel rewards, int page, CompositeDisposable group)
    {
        var pool = ServiceLocator.Resolve<ObjectPool<InventoryItemViewModel>>();
        var rarities = ServiceLocator.Resolve<IItemRarityClientRepository>();
        var cells = new List<InventoryItemViewModel>(MAX_DISPLAY_ITEM_COUNT);
        foreach (var item in rewards.Items.Value.Skip((page - 1) * MAX_DISPLAY_ITEM_COUNT).Take(MAX_DISPLAY_ITEM_COUNT))
        {
            pool.Get(out var cell).AddTo(group);
            cell.SetItem(item, item.ItemData!, InventoryItemViewModel.QuantityFormat.XPrefix, (uint)item.Quantity, 0, 0, rarities);
            cell.SetOnClicked(clicked => Explain(clicked, group)).AddTo(group);
            cells.Add(cell);
        }

        inventoryItems.SetValueAndForceNotify(cells);
    }

    private void Explain(InventoryItemViewModel cell, CompositeDisposable group)
    {
        if (ServiceLocator.TryResolve<ItemInfoViewModel>(out var info))
            info.Show(cell, navigator).Listen(this, group, static _ => { });
    }
}

/// <summary>Makes the summary's view model.</summary>
public sealed class RewardsSummaryViewModelProvider : ReactiveViewModelProvider<RewardsSummaryViewModel>
{
    public override RewardsSummaryViewModel ViewModel => field ??= new(Navigator.Of(Object));
}
