using System.Reactive.Linq;
using Borvane.Client.Flow;
using Borvane.Client.Lobby;
using Borvane.Client.Match.Entrance;
using Borvane.Client.Rewards;
using Borvane.Client.Season;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Engine;
using WQZ;

namespace Borvane.Tests.Client;

/// <summary>The daily gift, in a game with a provider of rewarded videos.</summary>
public sealed class GiftTests : IDisposable
{
    private readonly Videos videos = new();
    private readonly TestPlayer player;

    public GiftTests()
    {
        var matches = new WholeMatches();
        var client = matches.AddClient(new() { Content = GameContent.All, Scenes = ClientScenes.All }, hero: null, () =>
        {
            ServiceLocator.Register(new ConnectionOptions { Server = new("server", WholeMatches.Port) });
            ServiceLocator.Register<IRewardedVideoModel>(new RewardedVideoModel(new ReactiveProperty<bool>(true), videos));
        });
        player = new(matches, client);
        matches.RunUntil(() => player.IsLobbyReady && GiftsLeft == 4);
    }

    public void Dispose() => player.Dispose();

    [Fact]
    public void A_watched_video_gives_one_gift_and_the_next_one_is_offered()
    {
        Open();
        Open();
        player.Client.Run(() =>
        {
            var watch = player.Find<DailyRewardView>().OkButton!.Button;
            watch.Use();
            watch.Use();
        });
        player.Matches.RunUntil(player.Shows<RewardsSummaryView>);
        Assert.Equal((1, 3), (videos.Shown, GiftsLeft));

        player.Matches.Run(1);
        player.Press(Key.Enter);
        player.Matches.RunUntil(player.Shows<DailyRewardView>);
        Assert.Contains("Watch another video", player.Texts);
        player.Press(Key.Escape);
        player.Matches.RunUntil(() => player.IsLobbyReady);
        player.Matches.Run(2);
        Assert.False(player.Shows<DailyRewardView>());
        Assert.Empty(player.Matches.Errors);
    }

    [Fact]
    public void A_video_that_was_not_watched_to_the_end_gives_nothing()
    {
        videos.Outcome = [RewardedVideoState.Closed];
        Open();
        player.Press(Key.Enter);
        player.Matches.RunUntil(player.Shows<GenericPopupView>);
        Assert.Contains("The video ended early", player.Texts);
        Assert.Equal(4, GiftsLeft);
    }

    private int GiftsLeft => player.Client.Run(() => (int)(ServiceLocator.Resolve<IDailyRewardService>().RewardedAdInfoResponse.Value?.RemainingAdAllowance ?? 0));

    private void Open()
    {
        player.Client.Run(player.Find<BenchGift>().DailyRewardButton.Use);
        player.Matches.Run(1);
        Assert.True(player.Shows<DailyRewardView>());
    }

    private sealed class Videos : IRewardedVideoProvider
    {
        public RewardedVideoState[] Outcome { get; set; } = [RewardedVideoState.Rewarded, RewardedVideoState.Closed];

        public int Shown { get; private set; }

        public IReadOnlyReactiveProperty<bool> IsAvailable { get; } = new ReactiveProperty<bool>(true);

        public IObservable<RewardedVideoState> Show()
        {
            Shown++;
            return World.Current.After(1).SelectMany(_ => Outcome.ToObservable());
        }
    }
}
