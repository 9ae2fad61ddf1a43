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
    private readonly TestPlayer player = new();

    public PrivateMatchTests()
    {
        var flags = (ReactiveProperty<FeatureFlags?>)player.Client.Run(ServiceLocator.Resolve<IApiService>).FeatureFlags;
        player.Client.Run(() => flags.Value = new() { Flags = { "PrivateMatchCreate" } });
        player.Client.Run(() => player.Find<LobbyView>().ViewModel!.OpenPrivateMatchCommand.Execute());
        player.Matches.RunUntil(player.Shows<PrivateMatchView>);
    }

    public void Dispose() => player.Dispose();

    [Fact]
    public void A_guest_with_the_code_plays_one_match_and_returns_to_the_lobby()
    {
        var panel = player.Find<PrivateMatchView>();
        Write("90715");
        Assert.False(panel.JoinAsPlayerButton.IsInteractable);

        Write("907153");
        Use(panel.JoinAsPlayerButton);
        player.Matches.RunUntil(() => player.State == ClientState.InGame, atMost: 60);
        player.Matches.Run(6);
        player.Win();
        Assert.False(player.Find<PostMatchResultsView>().ReplayButton.Object.IsActive);

        player.Return();
        player.Matches.RunUntil(() => player.IsLobbyReady);
        Assert.Empty(player.Matches.Errors);
    }

    [Fact]
    public void A_guest_types_the_code_and_joins_without_the_mouse()
    {
        foreach (var letter in "907153")
            player.Client.Input.Type(letter);

        player.Matches.Run(0.1);
        player.Press(Key.Enter);
        player.Press(Key.Enter);
        player.Matches.RunUntil(() => player.State == ClientState.InGame, atMost: 60);
    }

    [Fact]
    public void The_host_can_share_the_code_and_cancel_the_match()
    {
        Use(player.Find<PrivateMatchView>().CreateMatchButton);
        player.Matches.RunUntil(player.Shows<CreateMatchPopupView>);
        var own = player.Find<CreateMatchPopupView>();
        player.Matches.RunUntil(() => own.PlayerCount.Text == "10/20");
        Use(own.CopyMatchCode.CopyButton);
        Assert.Equal(("3/4", "907153"), (own.SpectatorCount.Text, player.Client.Clipboard.Text));

        Use(own.CancelMatch);
        player.Matches.RunUntil(() => !own.IsActivated);
        Assert.Empty(player.Matches.Errors);
    }

    [Fact]
    public void Closing_the_dialog_leaves_the_match()
    {
        var panel = player.Find<PrivateMatchView>();
        Write("907153");
        Use(panel.JoinAsPlayerButton);
        Use(panel.CloseButton);
        player.Matches.Run(6);
        Assert.Equal((ClientState.Start, true), (player.State, player.IsLobbyReady));
    }

    private void Write(string code)
    {
        player.Client.Run(() => player.Find<PrivateMatchView>().MatchCodeField.Text = code);
        player.Matches.Run(0.1);
    }

    private void Use(Button button)
    {
        player.Client.Run(() => button.Use());
        player.Matches.Run(0.1);
    }
}
