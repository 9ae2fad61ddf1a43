using Borvane.Client.Ui;

namespace Borvane.Client.Inventory;

/// <content>Shows hints once, when the player first opens a tab.</content>
public sealed partial class InventoryViewModel
{
    private void InitializeFtue(CompositeDisposable group)
    {
        InitializeFtue(MetaState.Crafting, default, InventoryTab.Crafting, needsItem: false, group, () => popups.Hints.Show(MetaState.Crafting).AsUnit());
        InitializeFtue(
            MetaState.AboutPerks, default, InventoryTab.Perks, needsItem: false, group, () => FtueServiceUtility.ShowAboutPerks(popups.Generic, Navigator, ftueService));
        InitializeFtue(
            MetaState.PerksUpgrading, MetaState.AboutPerks, InventoryTab.Perks, needsItem: true, group, () => popups.Hints.Show(MetaState.PerksUpgrading).AsUnit());
    }

    /// <param name="dependency">The hint that the player must have seen before.</param>
    /// <param name="needsItem">Whether the tab must have an item.</param>
    private void InitializeFtue(
        MetaState state, MetaState dependency, InventoryTab tab, bool needsItem, CompositeDisposable group, Func<IObservable<Unit>> tell)
    {
        if (ftueService.IsStateSet(state))
            return;

        ftueService.MetaState.CombineLatest(CurrentTab, tabItems, static (_, present, items) => (Tab: present, items.Count))
            .DebounceFrame()
            .Where(latest => latest.Tab == tab && !ftueService.IsStateSet(state) && ftueService.IsStateSet(dependency) && (!needsItem || latest.Count > 0))
            .Take(1)
            .SelectMany(_ => tell())
            .Listen(this, group, static _ => { });
    }
}
