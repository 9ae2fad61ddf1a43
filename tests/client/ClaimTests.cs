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

/// <summary>What is claimed from a backend that takes its time, or never answers.</summary>
public sealed class ClaimTests : IDisposable
{
    private const int Before = 2450;
    private const string QuestPath = "/api/v1/quest/claim";
    private const string LevelPath = "/api/v1/playerprogression/claim";

    private readonly World world = new(new WorldOptions { Content = GameContent.All });

    public void Dispose() => world.Dispose();

    public enum Way
    {
        PressesTwice,
        PressesAgainLater,
        LeavesAndComesBack,
    }

    public static TheoryData<string, Way> Cases => new(
        from screen in new[] { "quests", "levels" }
        from way in System.Enum.GetValues<Way>()
        select (screen, way));

    [Theory]
    [MemberData(nameof(Cases))]
    public void A_reward_is_asked_for_once_and_arrives_once(string screen, Way way)
    {
        var (web, path) = Open(screen);
        var answer = web.Hold(path);
        Press();
        switch (way)
        {
            case Way.PressesTwice:
                Press();
                break;
            case Way.PressesAgainLater:
                Run(2);
                Press();
                break;
            case Way.LeavesAndComesBack:
                LeaveAndComeBack();
                Press();
                break;
        }

        world.Run(answer);
        Run(1);

        Assert.Equal(1, web.Sent.Count(sent => sent.Request == $"POST {path}"));
        Assert.Equal(Before + 100, Coins);
    }

    [Theory]
    [InlineData("quests")]
    [InlineData("levels")]
    public void Whoever_gets_no_answer_reads_so_and_can_try_again(string screen)
    {
        var (web, path) = Open(screen);
        web.Hold(path);
        Press();
        Run(31);
        Assert.Contains("took too long", Texts);
        Answer();
        Answer();

        web.Hold(path)();
        Press();
        Run(1);
        Assert.Equal(Before + 100, Coins);
    }

    [Fact]
    public void Other_quests_are_paid_for_once()
    {
        var (web, _) = Open("other-quests");
        const string path = "/api/v1/quest/refresh";
        web.Answer(path, new RefreshQuestResponse { Status = RefreshQuestStatus.RefreshSuccess });
        var answer = web.Hold(path);
        var panel = world.Scenes.FindComponent<QuestPanelView>()!;
        world.Run(panel.RefreshButton.Use);
        Run(1);
        Assert.Contains("This costs 50 Bolts", Texts);
        Answer();
        LeaveAndComeBack();
        world.Run(panel.RefreshButton.Use);
        Run(1);
        Assert.DoesNotContain("This costs", Texts);

        world.Run(answer);
        Run(1);
        Assert.Single(web.Sent, sent => sent.Request == $"POST {path}");
    }

    private int Coins => world.Run(() => ServiceLocator.Resolve<IInventoryRepository>().FindByItemId("id_item_currency_soft")!.Quantity);

    private string Texts => string.Concat(world.View.Screen.Items.ToArray().Select(item => item.Text));

    private (ScriptedWeb Web, string Path) Open(string screen)
    {
        GalleryScreens.All.Single(shown => shown.Name == screen).Open(world);
        Run(2);
        var web = world.Run(ServiceLocator.Resolve<ScriptedWeb>);
        var coins = world.Run(() => MadeUp.Item("currency_soft").GenerateEmbeddedAsset(100));
        web.Answer(QuestPath, new ClaimQuestResponse { Status = ClaimQuestStatus.ClaimSuccess, Rewards = { coins } });
        web.Answer(LevelPath, new ClaimRewardResponse { RewardItems = { coins }, ClaimedIndexes = { Enumerable.Range(0, 12).Select(i => (uint)i) } });
        return (web, screen == "levels" ? LevelPath : QuestPath);
    }

    /// <summary>Claims whatever the screen has led the keys to.</summary>
    private void Press()
    {
        world.Run(() => world.Selection.Selected!.Get<Button>()!.Use());
        Run(0.1);
    }

    private void Answer()
    {
        world.Run(() => world.Scenes.FindComponent<GenericPopupView>()!.OkButton.Button.Use());
        Run(1);
    }

    private void LeaveAndComeBack()
    {
        var navigator = world.Scenes.FindComponent<NavigatorViewModelProvider>()!.ViewModel;
        var here = navigator.CurrentRoute.Value!;
        var (quests, levels) = (world.Scenes.FindComponent<PlayerProgressionViewModelProvider>()!.QuestRoute, world.Scenes.FindComponent<QuestPanelViewModelProvider>()!.PlayerProgressionRoute);
        world.Run(() => navigator.NavigateTo(here == quests ? levels : quests));
        Run(1);
        Assert.False(here.IsActivated.Value);
        world.Run(() => navigator.NavigateBack());
        Run(2);
    }

    private void Run(double seconds)
    {
        for (var time = 0.0; time < seconds; time += 0.05)
            world.Step(0.05);
    }
}
