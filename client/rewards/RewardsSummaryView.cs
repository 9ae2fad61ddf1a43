using Borvane.Client.Inventory;
using Borvane.Client.Ui;
using static Borvane.Client.Inventory.InventoryItemViewLayoutGroup;

namespace Borvane.Client.Rewards;

/// <summary>Shows all rewards together.</summary>
public sealed class RewardsSummaryView : SelectableView<RewardsSummaryViewModel, ReactiveViewModelProvider<RewardsSummaryViewModel>>, ICancellable
{
    private const ItemViewOptions Always = ItemViewOptions.ButtonEnabled | ItemViewOptions.LevelEnabled | ItemViewOptions.UpgradeEnabled;

    public required InventoryItemViewLayoutGroup RewardItemsLayoutGroup { get; init; }

    public required Button CollectButton { get; init; }

    public required Label CollectButtonText { get; init; }

    public required Label PageText { get; init; }

    public bool Cancel()
    {
        CollectButton.Use();
        return true;
    }

    protected override void Created()
    {
        base.Created();
        RestoreToDefaultSelectable = true;
        WhenActivated((summary, group) =>
        {
            summary.Collect.BindTo(CollectButton).AddTo(group);
            summary.PageCount.CombineLatest(summary.TotalPageCount, static (page, total) => (page, total)).Listen(this, group, pages =>
            {
                PageText.Text = $"{pages.page}/{pages.total}";
                PageText.Object.IsActive = pages.total > 1;
                CollectButtonText.Term = pages.page == pages.total ? ScriptTerms.btn_collect : ScriptTerms.btn_next;
            });
            summary.InventoryItems
                .CombineLatest(summary.RewardSummaryItemsAdditionalOptions, static (cells, options) => (cells, options))
                .Listen(this, group, latest => RewardItemsLayoutGroup.UpdateInstances(latest.cells, latest.options | Always));
            RewardItemsLayoutGroup.AddTo(group);
        });
    }
}
