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
    private readonly Evening evening;

    public GiftTests()
    {
        var matches = new WholeMatches();
        var client = matches.AddClient(new() { Content = GameContent.All, Scenes = ClientScenes.All }, hero: null, () =>
        {
            ServiceLocator.Register(new ConnectionOptions { Server = new("server", WholeMatches.Port) });
            ServiceLocator.Register<IRewardedVideoModel>(new RewardedVideoModel(new ReactiveProperty<bool>(true), videos));
        });
        evening = new(matches, client);
        matches.RunUntil(() => evening.IsLobbyReady && GiftsLeft == 4);
    }

    public void Dispose() => evening.Dispose();

    [Fact]
    public void A_watched_video_gives_one_gift_and_the_next_one_is_offered()
    {
        Open();
        Open();
        evening.Client.Run(() =>
        {
            var watch = evening.Find<DailyRewardView>().OkButton!.Button;
            watch.Use();
            watch.Use();
        });
        evening.Matches.RunUntil(evening.Shows<RewardsSummaryView>);
        Assert.Equal((1, 3), (videos.Shown, GiftsLeft));

        evening.Matches.Run(1);
        evening.Press(Key.Enter);
        evening.Matches.RunUntil(evening.Shows<DailyRewardView>);
        Assert.Contains("Watch another video", evening.Texts);
        evening.Press(Key.Escape);
        evening.Matches.RunUntil(() => evening.IsLobbyReady);
        evening.Matches.Run(2);
        Assert.False(evening.Shows<DailyRewardView>());
        Assert.Empty(evening.Matches.Troubles);
    }

    [Fact]
    public void A_video_that_was_not_watched_to_the_end_gives_nothing()
    {
        videos.Outcome = [RewardedVideoState.Closed];
        Open();
        evening.Press(Key.Enter);
        evening.Matches.RunUntil(evening.Shows<GenericPopupView>);
        Assert.Contains("The video ended early", evening.Texts);
        Assert.Equal(4, GiftsLeft);
    }

    private int GiftsLeft => evening.Client.Run(() => (int)(ServiceLocator.Resolve<IDailyRewardService>().RewardedAdInfoResponse.Value?.RemainingAdAllowance ?? 0));

    private void Open()
    {
        evening.Client.Run(evening.Find<BenchGift>().DailyRewardButton.Use);
        evening.Matches.Run(1);
        Assert.True(evening.Shows<DailyRewardView>());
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
