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
public sealed class SeasonEveningTests : IDisposable
{
    private const int StartPrisms = 1000;

    private readonly Evening evening = new();

    public SeasonEveningTests()
    {
        evening.Matches.RunUntil(() => Season.HasActiveSeasonPass.Value);
        evening.Client.Run(() => Bag.UpdateUnequippedItem(Bag.FindByItemId("id_item_currency_hard")! with { Quantity = StartPrisms }, notify: true));
    }

    public void Dispose() => evening.Dispose();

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
        Open(lobby => lobby.OpenShopCommand, evening.Shows<InGameShopPanelView>);
        Assert.Contains("In stock 300 / 600", evening.Texts);
        evening.Press(Key.Enter);
        evening.Matches.Run(1);
        evening.Press(Key.Enter);
        evening.Matches.RunUntil(evening.Shows<RewardsRevealView>);
        evening.Matches.Run(2);
        Assert.Contains("Uncommon Hero Crate", evening.Texts);
        GoOnUntil(evening.Shows<InGameShopPanelView>);

        Assert.Equal((StartPrisms - 60, 4), (Count("currency_hard"), Count("supply_crate_hero_perk_uncommon")));
        Assert.Contains("In stock 299 / 600", evening.Texts);
        Assert.Empty(evening.Matches.Troubles);
    }

    [Fact]
    public void The_premium_track_and_levels_can_be_bought_and_unclaimed_rewards_are_kept_after_the_season()
    {
        Open(lobby => lobby.OpenSeasonPassCommand, evening.Shows<SeasonPassPanelView>);
        Buy(evening.Find<SeasonPassPanelView>().PremiumPurchaseButton);
        evening.Matches.RunUntil(evening.Shows<RewardsRevealView>);
        GoOnUntil(evening.Shows<SeasonPassPanelView>);
        Assert.False(evening.Find<SeasonPassPanelView>().PremiumPurchaseButton.Object.IsActive);

        Buy(Level(1).CatchUpButton);
        evening.Matches.Run(3);
        Assert.Equal((StartPrisms - 360, 2), (Count("currency_hard"), Count("currency_season_level")));

        var fragments = Count("part_fragments");
        evening.Client.Run(Level(0).RewardItemViews[0].Cell.Button.Use);
        evening.Matches.RunUntil(evening.Shows<RewardsSummaryView>);
        GoOnUntil(evening.Shows<SeasonPassPanelView>);
        Assert.Equal(fragments + 11, Count("part_fragments"));

        // The season ends while the player is asked whether to buy another level.
        evening.Client.Run(Level(2).CatchUpButton.Use);
        evening.Matches.Run(1);
        EndSeason();
        evening.Matches.RunUntil(() => evening.Texts.Contains("Season over"));
        evening.Matches.Run(1);
        evening.Press(Key.Enter);
        evening.Matches.RunUntil(() => evening.Texts.Contains("Rewards waiting: 2"));
        evening.Matches.Run(1);
        var bolts = Count("currency_soft");
        evening.Press(Key.Enter);
        evening.Matches.RunUntil(evening.Shows<RewardsSummaryView>);
        GoOnUntil(() => evening.IsLobbyReady);
        evening.Matches.Run(3);
        Assert.Equal((bolts + 120 + 240, 1), (Count("currency_soft"), Count("currency_season_level")));
        Assert.Equal("id_season_02", Season.SeasonPassProgress.Value!.SeasonPassId);
        Assert.Empty(evening.Matches.Troubles);
    }

    [Fact]
    public void The_welcome_to_a_new_season_is_shown_once_and_replaces_the_message_that_the_last_one_is_over()
    {
        EndSeason();
        evening.Matches.RunUntil(() => evening.Texts.Contains("New season!"));
        evening.Matches.Run(1);
        GoOnUntil(() => evening.IsLobbyReady);
        Open(lobby => lobby.OpenSeasonPassCommand, evening.Shows<SeasonPassPanelView>);
        evening.Matches.Run(3);
        Assert.DoesNotContain("Season over", evening.Texts);
        Assert.DoesNotContain("New season!", evening.Texts);
    }

    private ISeasonPassService Season => evening.Client.Run(ServiceLocator.Resolve<ISeasonPassService>);

    private IInventoryRepository Bag => evening.Client.Run(ServiceLocator.Resolve<IInventoryRepository>);

    private void Open(Func<LobbyViewModel, ReactiveCommand> way, Func<bool> isThere)
    {
        evening.Matches.RunUntil(() => evening.IsLobbyReady);
        evening.Client.Run(() => way(evening.Find<LobbyView>().ViewModel!).Execute());
        evening.Matches.RunUntil(isThere);
        evening.Matches.Run(0.5);
    }

    private void Buy(Button button)
    {
        evening.Client.Run(button.Use);
        evening.Matches.Run(1);
        evening.Press(Key.Enter);
    }

    /// <summary>Presses Enter through all rewards that are shown.</summary>
    private void GoOnUntil(Func<bool> isThere)
    {
        for (var press = 0; press < 20 && !isThere(); press++)
        {
            evening.Press(Key.Enter);
            evening.Matches.Run(1);
        }

        Assert.True(isThere());
    }

    private SeasonPassEntryView Level(uint index) => FindLevel(evening.Client, index);

    private void EndSeason() => evening.Client.Run(() =>
    {
        var now = new DateTimeOffset(World.Current.Clock.UtcNow).ToUnixTimeSeconds();
        var seasons = ServiceLocator.Resolve<ISeasonPassRepository>();
        Season.SeasonPassProgress.Value!.EndTime.Seconds = now + 1;
        seasons["id_season_01"].EndEpochTime = seasons["id_season_02"].StartEpochTime = (uint)now + 1;
        seasons["id_season_02"].EndEpochTime = uint.MaxValue;
    });

    private int Count(string item) => Bag.FindByItemId("id_item_" + item)?.Quantity ?? 0;
}
