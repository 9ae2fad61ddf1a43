using Borvane.Client.Progression;
using Borvane.Client.Rewards;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Engine;
using Borvane.Game.Core;
using Borvane.Tests.Gallery;
using WQZ;

namespace Borvane.Tests.Client;

/// <summary>Receiving rewards and looking at them, with a single key.</summary>
public sealed class RewardsTests : IDisposable
{
    private readonly World world = new(new WorldOptions { Content = GameContent.All });
    private readonly TestKeys player;
    private readonly LevelUps levelUps = new();
    private readonly EmptyReactiveView home;
    private readonly SceneObject screens = new("screens");

    public RewardsTests()
    {
        player = new(world);
        home = world.Run(() =>
        {
            var bag = StandInAccount.Register();
            bag.RemoveItem(bag.FindByItemId(Hero.Id)!, notify: true);
            ServiceLocator.Register<ILevelUpPopupViewModel>(levelUps);
            PopupLayer.AddTo(world.Scenes.Active);
            var root = world.Place(screens).Add(new ScreenRoot());
            var view = root.Add(new Stack(), "home").Object.Add(new EmptyReactiveView());
            root.Object.Add(new NavigatorViewModelProvider { InitialRoute = root.Object.Add(new PanelRoute { View = view }) });
            RewardsScreen.AddTo(root);
            return view;
        });
        Wait(0.5);
    }

    /// <summary>The only hero that the player doesn't own.</summary>
    private static CharacterItemData Hero => World.Current.Assets.All<CharacterItemData>().First();

    private bool IsSummaryShown => Find<RewardsSummaryView>().IsInteractable;

    public void Dispose() => world.Dispose();

    [Fact]
    public void A_crate_shows_heroes_first_then_each_item_and_then_all_of_them()
    {
        Show(rewards => rewards.Show(Samples.Item("supply_crate_rare"),
        [
            .. Samples.Own(("part_fragments", 24), ("currency_soft", 350)),
            new InventoryItemCharacter { CharacterItemData = Hero },
            .. Samples.Own(("part_shells", 2)),
        ]));

        var counts = new List<string>();
        for (var press = 0; press < 30 && !IsSummaryShown; press++)
        {
            player.Submit();
            Wait(0.3);
            if (Find<RewardsRevealView>() is { IsInteractable: true, CountPlate.Object.IsActive: true, ItemRevealedOverTotalCount.Text: var text }
                && !counts.Contains(text))
                counts.Add(text);
        }

        Assert.Equal(["Item 2/4", "Item 3/4", "Item 4/4"], counts);
        var cells = Find<RewardsSummaryView>().RewardItemsLayoutGroup.Views.Select(view => view.InventoryItemViewModel!);
        Assert.Equal(["", "x24", "x350", "x2"], cells.Select(cell => cell.ItemData is CharacterItemData ? "" : $"x{cell.Quantity}"));
        Leave();
    }

    [Fact]
    public void Cancel_skips_to_the_summary()
    {
        Show(rewards => rewards.Show(Samples.Item("supply_crate_rare"), Samples.Own(("part_fragments", 24), ("currency_soft", 350), ("part_shells", 2))));
        for (var press = 0; press < 6 && !IsSummaryShown; press++)
        {
            player.Cancel();
            Wait(0.3);
        }

        Assert.Equal(3, Find<RewardsSummaryView>().RewardItemsLayoutGroup.Views.Count);
    }

    [Fact]
    public void A_summary_of_only_heroes_closes_and_notifies_the_caller()
    {
        var closed = 0;
        Show(rewards => rewards.ShowSummary([new InventoryItemCharacter { CharacterItemData = Hero }], "title_error", onClose: () => closed++));
        PressUntil(() => IsSummaryShown);
        Assert.Equal((0, 0), (closed, levelUps.Shown));

        Leave();
        Assert.Equal((1, 1), (closed, levelUps.Shown));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_hero_is_presented_as_new_only_once_even_if_the_inventory_already_contains_it(bool isInBag)
    {
        var hero = world.Run(() => new InventoryItemCharacter { CharacterItemData = Hero, InventoryItemId = new() { CollectionAddress = "hero", TokenId = 1 }, Quantity = 1 });
        Assert.Equal((true, false), (IsPresentedAsNew(), IsPresentedAsNew()));

        bool IsPresentedAsNew()
        {
            if (isInBag)
                Add();

            Show(rewards => rewards.Show(hero));
            if (!isInBag)
                Add();

            var isNew = false;
            PressUntil(() =>
            {
                isNew |= Find<HeroRevealSequence>().Content.Object.IsActiveInHierarchy;
                return home.IsActivated && !Find<RewardsView>().IsActivated;
            });
            Wait(1);
            return isNew;
        }

        void Add() => world.Run(() => ServiceLocator.Resolve<IInventoryRepository>().AddItem(hero, notify: true));
    }

    /// <summary>Two claims may be answered at almost the same time.</summary>
    [Fact]
    public void Rewards_that_arrive_while_others_are_shown_wait_for_their_turn()
    {
        var closed = "";
        Show(rewards => rewards.ShowSummary(Samples.Own(("part_fragments", 24)), "title_error", onClose: () => closed += "first "));
        Wait(0.8);
        Show(rewards => rewards.ShowSummary(Samples.Own(("part_shells", 2), ("currency_soft", 350)), "title_error", onClose: () => closed += "second "));
        Show(rewards => rewards.ShowRevealOnly(Samples.Own(("part_shells", 7)), "title_error"));
        Wait(0.8);
        Assert.Single(Find<RewardsSummaryView>().RewardItemsLayoutGroup.Views);

        player.Submit();
        Wait(1.5);
        Assert.Equal(("first ", true), (closed, IsSummaryShown));
        Assert.Equal(2, Find<RewardsSummaryView>().RewardItemsLayoutGroup.Views.Count);

        player.Submit();
        Wait(1.5);
        Assert.Equal(("first second ", "x7"), (closed, Find<RewardsRevealItem>().Quantity.Text));
        Leave();
    }

    [Fact]
    public void A_double_press_goes_back_only_one_step()
    {
        Show(rewards => rewards.ShowSummary(Samples.Own(("part_fragments", 24)), "title_error"));
        Wait(0.8);
        world.Run(() =>
        {
            Find<RewardsSummaryView>().CollectButton.Use();
            Find<RewardsSummaryView>().CollectButton.Use();
        });
        Wait(0.8);
        Assert.True(home.IsActivated);
    }

    [Theory]
    [InlineData("blueprint_epic_1", "gadget_grenade_name1_epic", true)]
    [InlineData("blueprint_perk_gunner_vampire_02", "perk_gunner_vampire_02", false)]
    public void A_crafted_item_is_shown_without_a_summary(string blueprint, string item, bool isSuccessful)
    {
        Show(rewards =>
        {
            rewards.IsSuccessful.Value = isSuccessful;
            return rewards.Show(Samples.Item(blueprint), Samples.Own((item, 1)));
        });
        PressUntil(() => Find<RewardsRevealView>() is { IsInteractable: true, NextButton: { IsInteractable: true, Object.IsActive: true } });

        var status = Find<RewardsRevealItem>().CraftingStatusDirector.Object;
        Assert.Equal(isSuccessful ? 1 : 0, status.Find("success")!.Get<Widget>()!.Opacity);
        Assert.Equal(isSuccessful ? 0 : 1, status.Find("failure")!.Get<Widget>()!.Opacity);
        Leave();
    }

    private T Find<T>()
        where T : Component => screens.GetInChildren<T>()!;

    private void Show<T>(Func<IRewardsViewModel, IObservable<T>> show) => world.Run(() =>
        show(ServiceLocator.Resolve<IRewardsViewModel>()).Subscribe(this, _ => { }));

    private void Leave()
    {
        player.Submit();
        Wait(0.8);
        Assert.True(home.IsActivated);
        Assert.False(Find<RewardsView>().IsActivated);
    }

    private void PressUntil(Func<bool> isThere)
    {
        for (var press = 0; press < 30 && !isThere(); press++)
        {
            player.Submit();
            Wait(0.3);
        }

        Assert.True(isThere());
    }

    private void Wait(double seconds)
    {
        for (var time = 0.0; time < seconds; time += 0.05)
            world.Step(0.05);
    }

    private sealed class LevelUps : ILevelUpPopupViewModel
    {
        public int Shown { get; private set; }

        public void ShowLevelUpIfNeeded() => Shown++;
    }
}
