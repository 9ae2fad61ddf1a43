using Borvane.Client.Progression;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Engine;
using Borvane.Game.Core;
using Borvane.Protocol.Progression;
using Borvane.Protocol.Quests;
using Borvane.Tests.Gallery;

namespace Borvane.Tests.Client;

/// <summary>The number of quests, and the requirements and rewards of levels.</summary>
public sealed class ProgressionTests
{
    [Theory]
    [InlineData(2, 3, "3 quests, then 2 of 5 heroes")]
    [InlineData(6, 4, "4 quests, then 6 of 10 heroes")]
    [InlineData(7, 2, "2 quests, then 7 of 10 heroes, 7 of 10 heroes, 7 of 10 heroes")]
    [InlineData(12, 5, "5 quests")]
    public void More_heroes_unlock_more_quests(int heroes, int quests, string expected)
    {
        using var screen = new StagedScreen("quests");
        screen.World.Run(() => screen.Get<IInventoryRepository>().SetRepository(
            Samples.Own(screen.World.Assets.All<CharacterItemData>().Take(heroes).Select(hero => (hero.Id["id_item_".Length..], 1)))));
        var daily = Enumerable.Range(0, quests).Select(i => new QuestProgress { QuestId = $"{i}", QuestItemId = "id_quest_play_matches" });
        screen.Web.Answer("/api/v1/quest/get_daily", new GetDailyQuestResponse { ProgressionData = new() { QuestProgress = { daily } } });
        screen.World.Run(() => screen.Get<IQuestService>().GetDailyQuests().Subscribe());

        var panel = screen.Get<QuestPanelViewModel>();
        var shown = panel.PanelEntries.Value.Take(panel.EntriesToShow.Value).ToArray();
        var locked = shown.Where(entry => entry.LockedByHeroRoster.Value).ToArray();
        var text = $"{shown.Length - locked.Length} quests";
        if (locked.Length > 0)
            text += $", then {string.Join(", ", locked.Select(entry => $"{entry.HeroCount.Value} of {entry.MilestoneHeroCount.Value} heroes"))}";

        Assert.Equal(expected, text);
    }

    [Theory]
    [InlineData("other-quests", 2)]
    [InlineData("quests", 1)]
    public void New_quests_appear_on_the_open_screen_unless_a_reward_is_unclaimed(string name, int requests)
    {
        using var screen = new StagedScreen(name);
        screen.World.Step(18760);
        screen.Run(2);
        Assert.Equal(requests, screen.Web.Sent.Count(sent => sent.Request == "POST /api/v1/quest/get_daily"));
    }

    [Theory]
    [InlineData("other-quests")]
    [InlineData("quests")]
    public void The_first_selected_control_is_usable(string name)
    {
        using var screen = new StagedScreen(name);
        screen.Run(2);
        Assert.True(screen.World.Selection.Selected?.Get<Control>() is { Reacts: true });
    }

    [Fact]
    public void A_level_up_without_a_response_is_requested_again()
    {
        const string path = "/api/v1/playerprogression/levelup";
        using var screen = new StagedScreen("levels");
        screen.Web.Fail(path, 0);
        Earn(screen, 1000);
        Assert.Equal(12, LevelOf(screen));

        screen.Web.Answer(path, new LevelUpResponse { FromLevel = 12, ToLevel = 13, Experience = 150 });
        Earn(screen, 10);
        Assert.Equal(13, LevelOf(screen));
        Assert.Equal(2, screen.Web.Sent.Count(sent => sent.Request == $"POST {path}"));
    }

    [Fact]
    public void A_level_up_beyond_the_known_levels_shows_a_popup_that_can_be_closed()
    {
        using var screen = new StagedScreen("levels");
        screen.Web.Answer("/api/v1/playerprogression/levelup", new LevelUpResponse { FromLevel = 12, ToLevel = 4000 });
        Earn(screen, 1000);
        screen.World.Run(screen.Get<ILevelUpPopupViewModel>().ShowLevelUpIfNeeded);
        screen.Run(1);
        var popup = screen.World.Scenes.FindComponent<LevelPopupView>()!;
        Assert.True(popup.IsActivated);
        screen.World.Run(popup.CloseButton.Use);
        screen.Run(1);
        Assert.False(popup.IsActivated);
    }

    [Fact]
    public void Only_reached_levels_can_be_claimed_and_only_once()
    {
        using var screen = new StagedScreen("levels");
        screen.Web.Answer("/api/v1/playerprogression/progress", new PlayerProgressionResponse { Level = 3, Experience = 150, ClaimedIndexes = { 2, 0 } });
        screen.World.Run(() => screen.Get<IPlayerProgressionService>().FetchPlayerProgression().Subscribe());
        screen.Run(0.5);

        var path = screen.Get<PlayerProgressionViewModel>();
        var rewards = path.PanelEntries.Value.Select(entry => entry.RewardTracks.Value![0]).ToArray();
        Assert.Equal(
            [
                PathRewardEntryStatus.Claimed, PathRewardEntryStatus.Claimable, PathRewardEntryStatus.Claimed,
                PathRewardEntryStatus.Unlocked, PathRewardEntryStatus.Unlocked,
            ],
            rewards.Take(5).Select(reward => reward.Status.Value));
        Assert.Equal(1, Array.FindIndex(rewards, reward => reward.IsFirstClaimable.Value));
        Assert.Equal(3, Array.FindIndex(rewards, reward => reward.IsNextReward.Value));
        Assert.Equal((450u, 0.5f), (path.TotalXp.Value, path.PanelEntries.Value[3].CurrentProgress.Value));
    }

    [Fact]
    public void A_late_response_does_not_move_the_selection_among_the_levels()
    {
        const string path = "/api/v1/playerprogression/progress";
        using var screen = new StagedScreen("levels");
        Earn(screen, 10);
        screen.Web.Answer(path, new PlayerProgressionResponse
        {
            Level = 12,
            Experience = 350,
            ClaimedIndexes = { Enumerable.Range(0, 10).Select(i => (uint)i) },
        });
        var answer = screen.Web.Hold(path);
        var navigator = screen.World.Scenes.FindComponent<NavigatorViewModelProvider>()!.ViewModel;
        screen.World.Run(() => navigator.NavigateTo(screen.World.Scenes.FindComponent<PlayerProgressionViewModelProvider>()!.QuestRoute));
        screen.Run(1);
        screen.World.Run(() => navigator.NavigateBack());
        screen.Run(1);

        var levels = new List<PlayerProgressionEntryView>();
        screen.World.Scenes.FindComponent<PlayerProgressionView>()!.Object.Parent!.CollectInChildren(levels);
        var there = levels.Single(level => level.Object.IsActiveInHierarchy && level.ViewModel!.EntryIndex.Value == 13).ActionButton.Object;
        screen.World.Run(() => screen.World.Selection.Select(there));
        screen.World.Run(answer);
        screen.Run(1);
        Assert.Same(there, screen.World.Selection.Selected);
    }

    private static int LevelOf(StagedScreen screen) => screen.World.Run(() =>
        screen.Get<IInventoryRepository>().FindByItemId("id_item_currency_account_level")!.Quantity);

    private static void Earn(StagedScreen screen, int experience)
    {
        screen.World.Run(() => screen.Get<IInventoryRepository>().AddItems(Samples.Own(("currency_account_xp", experience)), notify: true));
        screen.Run(1.5);
    }
}
