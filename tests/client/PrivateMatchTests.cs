using Borvane.Client.Flow.State;
using Borvane.Client.Lobby;
using Borvane.Client.Match.Phases;
using Borvane.Client.Services;
using Borvane.Engine;
using Borvane.Protocol.Authentication;
using WQZ;

namespace Borvane.Tests.Client;

public sealed class PrivateMatchTests : IDisposable
{
    private readonly Evening evening = new();

    public PrivateMatchTests()
    {
        var flags = (ReactiveProperty<FeatureFlags?>)evening.Client.Run(ServiceLocator.Resolve<IApiService>).FeatureFlags;
        evening.Client.Run(() => flags.Value = new() { Flags = { "PrivateMatchCreate" } });
        evening.Client.Run(() => Find<LobbyView>().ViewModel!.OpenPrivateMatchCommand.Execute());
        evening.Matches.RunUntil(evening.Shows<PrivateMatchView>);
    }

    public void Dispose() => evening.Dispose();

    [Fact]
    public void A_guest_with_the_code_plays_one_match_and_returns_to_the_lobby()
    {
        var panel = Find<PrivateMatchView>();
        Write("90715");
        Assert.False(panel.JoinAsPlayerButton.IsInteractable);

        Write("907153");
        Use(panel.JoinAsPlayerButton);
        evening.Matches.RunUntil(() => evening.State == ClientState.InGame, atMost: 60);
        evening.Matches.Run(6);
        evening.Win();
        Assert.False(Find<PostMatchResultsView>().ReplayButton.Object.IsActive);

        evening.Return();
        evening.Matches.RunUntil(() => evening.IsLobbyReady);
        Assert.Empty(evening.Matches.Troubles);
    }

    [Fact]
    public void The_host_can_share_the_code_and_cancel_the_match()
    {
        Use(Find<PrivateMatchView>().CreateMatchButton);
        evening.Matches.RunUntil(evening.Shows<CreateMatchPopupView>);
        var own = Find<CreateMatchPopupView>();
        evening.Matches.RunUntil(() => own.PlayerCount.Text == "10/20");
        Use(own.CopyMatchCode.CopyButton);
        Assert.Equal(("3/4", "907153"), (own.SpectatorCount.Text, evening.Client.Clipboard.Text));

        Use(own.CancelMatch);
        evening.Matches.RunUntil(() => !own.IsActivated);
        Assert.Empty(evening.Matches.Troubles);
    }

    [Fact]
    public void Closing_the_dialog_leaves_the_match()
    {
        var panel = Find<PrivateMatchView>();
        Write("907153");
        Use(panel.JoinAsPlayerButton);
        Use(panel.CloseButton);
        evening.Matches.Run(6);
        Assert.Equal((ClientState.Start, true), (evening.State, evening.IsLobbyReady));
    }

    private T Find<T>()
        where T : Component => evening.Client.Run(evening.Client.Scenes.FindComponent<T>)!;

    private void Write(string code)
    {
        evening.Client.Run(() => Find<PrivateMatchView>().MatchCodeField.Text = code);
        evening.Matches.Run(0.1);
    }

    private void Use(Button button)
    {
        evening.Client.Run(() => button.Use());
        evening.Matches.Run(0.1);
    }
}
