using Borvane.Client.Ui;

namespace Borvane.Client.Inventory;

/// <content>What a player is told once, when he first comes to a tab.</content>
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

    /// <param name="dependency">What the player must have been told before.</param>
    /// <param name="needsItem">Whether there must be something behind the tab.</param>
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
