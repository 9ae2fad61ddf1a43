using Borvane.Client.Lobby;
using Borvane.Client.Rewards;
using Borvane.Client.Season;
using Borvane.Client.Services;
using Borvane.Client.Shop;
using Borvane.Engine;
using Borvane.Game.Core;
using WQZ;

namespace Borvane.Tests.Client;

/// <summary>Purchases in the shop and the season, from the lobby on and only with the keyboard.</summary>
public sealed class SeasonFlowTests : IDisposable
{
    private const int StartPrisms = 1000;

    private readonly TestPlayer player = new();

    public SeasonFlowTests()
    {
        player.Matches.RunUntil(() => Season.HasActiveSeasonPass.Value);
        player.Client.Run(() => Bag.UpdateUnequippedItem(Bag.FindByItemId("id_item_currency_hard")! with { Quantity = StartPrisms }, notify: true));
    }

    public void Dispose() => player.Dispose();

    /// <summary>Finds the view of a level of the season, which has to be visible.</summary>
    internal static SeasonPassEntryView FindLevel(World world, uint index)
    {
        var levels = new List<SeasonPassEntryView>();
        world.Scenes.FindComponent<SeasonPassPanelView>()!.Object.CollectInChildren(levels);
        return levels.Single(view => view.Object.IsActiveInHierarchy && view.ViewModel is { LastEntry.Value: false } level && level.EntryIndex.Value == index);
    }

    [Fact]
    public void A_crate_bought_in_the_shop_is_paid_revealed_and_added_to_the_inventory()
    {
        Open(lobby => lobby.OpenShopCommand, player.Shows<InGameShopPanelView>);
        Assert.Contains("In stock 300 / 600", player.Texts);
        player.Press(Key.Enter);
        player.Matches.Run(1);
        player.Press(Key.Enter);
        player.Matches.RunUntil(player.Shows<RewardsRevealView>);
        player.Matches.Run(2);
        Assert.Contains("Uncommon Hero Crate", player.Texts);
        player.GoOnUntil(player.Shows<InGameShopPanelView>);

        Assert.Equal((StartPrisms - 60, 4), (Count("currency_hard"), Count("supply_crate_hero_perk_uncommon")));
        Assert.Contains("In stock 299 / 600", player.Texts);
        Assert.Empty(player.Matches.Errors);
    }

    [Fact]
    public void The_premium_track_and_levels_can_be_bought_and_unclaimed_rewards_are_kept_after_the_season()
    {
        Open(lobby => lobby.OpenSeasonPassCommand, player.Shows<SeasonPassPanelView>);
        Buy(player.Find<SeasonPassPanelView>().PremiumPurchaseButton);
        player.Matches.RunUntil(player.Shows<RewardsRevealView>);
        player.GoOnUntil(player.Shows<SeasonPassPanelView>);
        Assert.False(player.Find<SeasonPassPanelView>().PremiumPurchaseButton.Object.IsActive);

        Buy(Level(1).CatchUpButton);
        player.Matches.Run(3);
        Assert.Equal((StartPrisms - 360, 2), (Count("currency_hard"), Count("currency_season_level")));

        var fragments = Count("part_fragments");
        player.Client.Run(Level(0).RewardItemViews[0].Cell.Button.Use);
        player.Matches.RunUntil(player.Shows<RewardsSummaryView>);
        player.GoOnUntil(player.Shows<SeasonPassPanelView>);
        Assert.Equal(fragments + 11, Count("part_fragments"));

        // The season ends while the player is asked whether to buy another level.
        player.Client.Run(Level(2).CatchUpButton.Use);
        player.Matches.Run(1);
        EndSeason();
        player.Matches.RunUntil(() => player.Texts.Contains("Season over"));
        player.Matches.Run(1);
        player.Press(Key.Enter);
        player.Matches.RunUntil(() => player.Texts.Contains("Rewards waiting: 2"));
        player.Matches.Run(1);
        var bolts = Count("currency_soft");
        player.Press(Key.Enter);
        player.Matches.RunUntil(player.Shows<RewardsSummaryView>);
        player.GoOnUntil(() => player.IsLobbyReady);
        player.Matches.Run(3);
        Assert.Equal((bolts + 120 + 240, 1), (Count("currency_soft"), Count("currency_season_level")));
        Assert.Equal("id_season_02", Season.SeasonPassProgress.Value!.SeasonPassId);
        Assert.Empty(player.Matches.Errors);
    }

    [Fact]
    public void The_welcome_to_a_new_season_is_shown_once_and_replaces_the_message_that_the_last_one_is_over()
    {
        EndSeason();
        player.Matches.RunUntil(() => player.Texts.Contains("New season!"));
        player.Matches.Run(1);
        player.GoOnUntil(() => player.IsLobbyReady);
        Open(lobby => lobby.OpenSeasonPassCommand, player.Shows<SeasonPassPanelView>);
        player.Matches.Run(3);
        Assert.DoesNotContain("Season over", player.Texts);
        Assert.DoesNotContain("New season!", player.Texts);
    }

    private ISeasonPassService Season => player.Client.Run(ServiceLocator.Resolve<ISeasonPassService>);

    private IInventoryRepository Bag => player.Client.Run(ServiceLocator.Resolve<IInventoryRepository>);

    private void Open(Func<LobbyViewModel, ReactiveCommand> way, Func<bool> isThere)
    {
        player.Matches.RunUntil(() => player.IsLobbyReady);
        player.Client.Run(() => way(player.Find<LobbyView>().ViewModel!).Execute());
        player.Matches.RunUntil(isThere);
        player.Matches.Run(0.5);
    }

    private void Buy(Button button)
    {
        player.Client.Run(button.Use);
        player.Matches.Run(1);
        player.Press(Key.Enter);
    }

    private SeasonPassEntryView Level(uint index) => FindLevel(player.Client, index);

    private void EndSeason() => player.Client.Run(() =>
    {
        var now = new DateTimeOffset(World.Current.Clock.UtcNow).ToUnixTimeSeconds();
        var seasons = ServiceLocator.Resolve<ISeasonPassRepository>();
        Season.SeasonPassProgress.Value!.EndTime.Seconds = now + 1;
        seasons["id_season_01"].EndEpochTime = seasons["id_season_02"].StartEpochTime = (uint)now + 1;
        seasons["id_season_02"].EndEpochTime = uint.MaxValue;
    });

    private int Count(string item) => Bag.FindByItemId("id_item_" + item)?.Quantity ?? 0;
}
