using Borvane.Client.Inventory;
using Borvane.Client.Rewards;
using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using Borvane.Engine;
using Borvane.Game.Core;
using WQZ;

namespace Borvane.Tests.Gallery;

/// <summary>The screens for rewards.</summary>
internal static class RewardScreens
{
    private static readonly (string Id, int Quantity)[] Loot =
    [
        ("part_fragments", 24), ("part_coolant_rare", 2), ("part_coolant_legendary", 3), ("part_blastdust_epic", 6), ("blueprint_legendary_1", 1),
        ("part_shells", 2), ("currency_soft", 350), ("part_coolant_epic", 2),
    ];

    /// <summary>The only hero that the player doesn't own.</summary>
    private static CharacterItemData NewHero => World.Current.Assets.All<CharacterItemData>().First();

    public static void BuildCrate(ScreenRoot root) =>
        Build(
            root,
            rewards => rewards.Show(Samples.Item("supply_crate_legendary"), Samples.Own(Loot[..5])),
            reveal => reveal.ViewModel!.RevealedItemCount.Value == 3);

    public static void BuildCrafted(ScreenRoot root) => Build(root, rewards =>
    {
        rewards.IsSuccessful.Value = true;
        return rewards.Show(Samples.Item("blueprint_epic_1"), Samples.Own([("gadget_grenade_name1_epic", 1)]));
    });

    public static void BuildFailed(ScreenRoot root) => Build(root, rewards =>
    {
        rewards.IsSuccessful.Value = false;
        return rewards.Show(Samples.Item("blueprint_epic_1"), Samples.Own([("part_blastdust_burnt", 1)]));
    });

    public static void BuildUpgraded(ScreenRoot root) => Build(root, rewards =>
    {
        rewards.IsSuccessful.Value = true;
        return rewards.Show(Samples.Item("blueprint_perk_gunner_vampire_02"), Samples.Own([("perk_gunner_vampire_03", 1)]));
    });

    public static void BuildHero(ScreenRoot root) =>
        Build(root, rewards => rewards.Show(new InventoryItemCharacter { CharacterItemData = NewHero }), reveal => reveal.HeroRevealSequence.IsWaiting);

    public static void BuildSummary(ScreenRoot root) => Build(root, rewards => rewards.ShowSummary(Samples.Own(Loot), "title_error"));

    /// <summary>A summary with more than one page.</summary>
    public static void BuildPages(ScreenRoot root) => Build(root, rewards => rewards.ShowSummary(
        Samples.Own([.. Loot, .. Loot]), "title_error", InventoryItemViewLayoutGroup.ItemViewOptions.BoostEnabled));

    private static void Build<T>(ScreenRoot root, Func<IRewardsViewModel, IObservable<T>> show, Func<RewardsRevealView, bool>? until = null)
    {
        var bag = StandInAccount.Register();
        bag.RemoveItem(bag.FindByItemId(NewHero.Id)!, notify: true);
        var view = Page.Open(root, Awning.Inventory, "ui_inventory_tab_crates").Object.Add(new EmptyReactiveView());
        root.Object.Add(new NavigatorViewModelProvider { InitialRoute = root.Object.AddChild("home").Add(new PanelRoute { View = view }) });
        RewardsScreen.AddTo(root);
        root.Object.Add(new Impatient
        {
            Show = () => show(ServiceLocator.Resolve<IRewardsViewModel>()).Subscribe(),
            Until = until ?? (reveal => reveal.ViewModel!.CurrentItem.Value is not null),
        });
    }

    /// <summary>Presses buttons until the wanted state is shown.</summary>
    private sealed class Impatient : Component
    {
        public required Action Show { get; init; }

        public required Func<RewardsRevealView, bool> Until { get; init; }

        protected override void Started() => Show();

        protected override void Update()
        {
            if (Object.GetInChildren<RewardsRevealView>() is { IsInteractable: true } reveal
                && (!Until(reveal) || World.Selection.Selected == reveal.HurryButton.Object))
                World.Selection.Selected?.Get<Button>()?.Use();
        }
    }
}
