using Borvane.Client.Progression;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Engine;
using Borvane.Game.Core;
using Borvane.Protocol.Progression;
using Borvane.Protocol.Quests;
using Borvane.Tests.Gallery;
using WQZ;

namespace Borvane.Tests.Client;

/// <summary>Claiming rewards from a backend that is slow, or never answers.</summary>
public sealed class ClaimTests : IDisposable
{
    private const int Before = 2450;
    private const string QuestPath = "/api/v1/quest/claim";
    private const string LevelPath = "/api/v1/playerprogression/claim";
    private const string SeasonPath = "/api/v1/season-pass/claim-reward";

    private StagedScreen staged = null!;

    private World World => staged.World;

    public void Dispose() => staged.Dispose();

    public static TheoryData<string, Impatience> Cases => new(
        from screen in new[] { "quests", "levels", "season" }
        from way in System.Enum.GetValues<Impatience>()
        select (screen, way));

    [Theory]
    [MemberData(nameof(Cases))]
    public void A_reward_is_requested_and_received_once_even_if_the_player_presses_again(string screen, Impatience way)
    {
        var (web, path) = Open(screen);
        var answer = web.Hold(path);
        Press();
        switch (way)
        {
            case Impatience.PressesTwice:
                Press();
                break;
            case Impatience.PressesAgainLater:
                staged.Run(2);
                Press();
                break;
            case Impatience.LeavesAndComesBack:
                LeaveAndComeBack();
                Press();
                break;
        }

        World.Run(answer);
        staged.Run(1);

        Assert.Equal(1, web.Sent.Count(sent => sent.Request == $"POST {path}"));
        Assert.Equal(Before + 100, Coins);
    }

    [Theory]
    [InlineData("quests")]
    [InlineData("levels")]
    [InlineData("season")]
    public void A_claim_without_a_response_shows_an_error_and_can_be_repeated(string screen)
    {
        var (web, path) = Open(screen);
        web.Hold(path);
        Press();
        staged.Run(31);
        Assert.Contains("No confirmation", staged.Texts);
        Answer();

        web.Hold(path)();
        Press();
        staged.Run(1);
        Assert.Equal(Before + 100, Coins);
    }

    [Theory]
    [InlineData("quests")]
    [InlineData("levels")]
    [InlineData("season")]
    public void After_an_empty_response_to_a_claim_the_player_is_told_to_check_the_inventory(string screen)
    {
        var (web, path) = Open(screen);
        web.Answer(path, "");
        Press();
        staged.Run(1);
        Assert.Contains("No confirmation", staged.Texts);
    }

    [Theory]
    [InlineData("levels")]
    [InlineData("season")]
    public void A_claimed_reward_is_not_offered_again_after_its_response_was_lost(string screen)
    {
        var (web, path) = Open(screen);
        var claimed = Enumerable.Range(0, 12).Select(i => (uint)i);
        web.Answer("/api/v1/playerprogression/progress", new PlayerProgressionResponse { Level = 12, ClaimedIndexes = { claimed } });
        if (World.Run(() => ServiceLocator.Resolve<ISeasonPassService>().SeasonPassProgress.Value?.Clone()) is { } season)
        {
            season.FreePathRewardsClaimedIndexes.Add(claimed);
            web.Answer($"/api/v1/season-pass/progress/{season.SeasonPassId}", season);
        }

        web.Fail(path, 0);
        Assert.Contains("Claim!", staged.Texts);
        Press();
        staged.Run(1);
        Answer();
        Assert.DoesNotContain("Claim!", staged.Texts);
    }

    [Fact]
    public void Replacing_the_quests_is_paid_only_once()
    {
        var (web, _) = Open("other-quests");
        const string path = "/api/v1/quest/refresh";
        web.Answer(path, new RefreshQuestResponse { Status = RefreshQuestStatus.RefreshSuccess });
        var answer = web.Hold(path);
        var panel = World.Scenes.FindComponent<QuestPanelView>()!;
        World.Run(panel.RefreshButton.Use);
        staged.Run(1);
        Assert.Contains("This costs 50 Bolts", staged.Texts);
        Answer();
        LeaveAndComeBack();
        World.Run(panel.RefreshButton.Use);
        staged.Run(1);
        Assert.DoesNotContain("This costs", staged.Texts);

        // The response to the replacement doesn't contain the new quests, so the client loads them.
        web.Answer("/api/v1/quest/get_daily", new GetDailyQuestResponse
        {
            ProgressionData = new() { QuestProgress = { new QuestProgress { QuestId = "new", QuestItemId = "id_quest_play_matches" } } },
        });
        World.Run(answer);
        staged.Run(1);
        Assert.Single(web.Sent, sent => sent.Request == $"POST {path}");
        Assert.Equal("new", World.Run(ServiceLocator.Resolve<IQuestService>).QuestProgressionData.Value!.QuestProgress.Single().QuestId);
    }

    [Theory]
    [InlineData("claim", new[] { false })]
    [InlineData("boost", new[] { true })]
    [InlineData("close", new bool[0])]
    public void Only_a_watched_video_boosts_the_reward(string choice, bool[] boosted)
    {
        var (web, path) = Open("quest-boost");
        var popup = World.Scenes.FindComponent<QuestBoostPopupView>()!;
        Assert.Same(popup, World.Selection.Selected!.GetInParents<QuestBoostPopupView>());
        var button = choice switch
        {
            "claim" => popup.OkButton!.Button,
            "boost" => popup.BoostRewardsButton,
            _ => popup.CloseButton!.Button,
        };
        World.Run(button.Use);
        staged.Run(4);

        Assert.False(popup.IsActivated);
        var claims = web.Sent.Where(sent => sent.Request == $"POST {path}").Select(sent => ClaimQuestRequest.Parser.ParseFrom(sent.Body));
        Assert.Equal(boosted, claims.Select(claim => claim.RewardedAdCompleted));
    }

    private int Coins => World.Run(() => ServiceLocator.Resolve<IInventoryRepository>().FindByItemId("id_item_currency_soft")!.Quantity);

    private (ScriptedWeb Web, string Path) Open(string screen)
    {
        staged = new(screen);
        var web = staged.Web;
        var coins = World.Run(() => Samples.Item("currency_soft").GenerateEmbeddedAsset(100));
        web.Answer(QuestPath, new ClaimQuestResponse { Status = ClaimQuestStatus.ClaimSuccess, Rewards = { coins } });
        web.Answer(LevelPath, new ClaimRewardResponse { RewardItems = { coins }, ClaimedIndexes = { Enumerable.Range(0, 12).Select(i => (uint)i) } });
        web.Answer(SeasonPath, new ClaimRewardResponse { RewardItems = { coins } });
        return (web, screen switch { "levels" => LevelPath, "season" => SeasonPath, _ => QuestPath });
    }

    /// <summary>Presses the selected button, which claims a reward.</summary>
    private void Press()
    {
        World.Run(() => World.Selection.Selected!.Get<Button>()!.Use());
        staged.Run(0.1);
    }

    private void Answer()
    {
        World.Run(() => World.Scenes.FindComponent<GenericPopupView>()!.OkButton.Button.Use());
        staged.Run(1);
    }

    private void LeaveAndComeBack()
    {
        var navigator = World.Scenes.FindComponent<NavigatorViewModelProvider>()!.ViewModel;
        var here = navigator.CurrentRoute.Value!;
        var quests = World.Scenes.FindComponent<PlayerProgressionViewModelProvider>()!.QuestRoute;
        var levels = World.Scenes.FindComponent<QuestPanelViewModelProvider>()!.PlayerProgressionRoute;
        World.Run(() => navigator.NavigateTo(here == quests ? levels : quests));
        staged.Run(1);
        Assert.False(here.IsActivated.Value);
        World.Run(() => navigator.NavigateBack());
        staged.Run(2);
    }
}
