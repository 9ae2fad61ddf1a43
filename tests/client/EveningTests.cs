using Borvane.Client.Flow;
using Borvane.Client.Flow.State;
using Borvane.Client.Lobby;
using Borvane.Client.Match.Phases;
using Borvane.Client.Ui;
using Borvane.Engine;
using Borvane.Game.Core;
using Borvane.Network;
using WQZ;

namespace Borvane.Tests.Client;

/// <summary>A player who goes from the lobby into matches and back, by the buttons that he sees.</summary>
public sealed class EveningTests : IDisposable
{
    private readonly WholeMatches matches = new();
    private readonly World client;

    public EveningTests()
    {
        client = matches.AddClient(hero: null, scenes: ClientScenes.All);
        matches.RunUntil(IsLobbyReady);
    }

    private ClientState State => client.Run(() => ServiceLocator.Resolve<IClientStateMachine>().State.Value);

    public void Dispose() => matches.Dispose();

    [Fact]
    public void A_player_wins_plays_again_falls_watches_and_returns_to_the_lobby()
    {
        Press(Key.Enter);
        matches.RunTo(ServerMatchState.InGame);
        matches.RunUntil(() => State == ClientState.InGame);
        matches.Run(6);
        matches.Decide(matches.Session.PlayersInMatch.Single(player => player.IsHumanPlayer));
        matches.RunUntil(() => Shows<PostMatchResultsView>());
        Assert.Contains("1st", Texts());

        Press(Key.Enter);
        matches.RunTo(ServerMatchState.WaitingForPlayers);
        matches.RunTo(ServerMatchState.InGame);
        matches.RunUntil(() => State == ClientState.InGame);
        matches.Run(6);
        matches.Server.Run(matches.Session.PlayersInMatch.Single(player => player.IsHumanPlayer).ServerCmdKillSelf);
        matches.RunUntil(() => Shows<MatchSpectateStartView>());
        matches.RunUntil(() => State == ClientState.Spectating);
        matches.RunUntil(() => Shows<MatchSpectatingView>());
        matches.RunUntil(() => Texts().Contains("Stop watching"));
        client.Run(() => client.Scenes.FindComponent<MatchSpectateView>()!.QuitButton.Use());
        matches.RunUntil(() => Shows<PostMatchResultsView>());
        Assert.Contains("10th", Texts());

        client.Run(() => client.Scenes.FindComponent<PostMatchResultsView>()!.ReturnToLobbyButton.Use());
        matches.RunUntil(IsLobbyReady);
        Assert.Empty(matches.Troubles);
    }

    [Theory]
    [InlineData(ClientState.WaitingForPlayers)]
    [InlineData(ClientState.MatchFound)]
    [InlineData(ClientState.Intro)]
    [InlineData(ClientState.WaitingToStart)]
    [InlineData(ClientState.InGame)]
    [InlineData(ClientState.WaitingToSpectate)]
    [InlineData(ClientState.Spectating)]
    public void Whoever_loses_the_server_reads_so_and_can_play_again(ClientState state)
    {
        Press(Key.Enter);
        if (state.IsSpectating())
        {
            matches.RunUntil(() => State == ClientState.InGame, atMost: 60);
            matches.Server.Run(matches.Session.PlayersInMatch.Single(player => player.IsHumanPlayer).ServerCmdKillSelf);
        }

        matches.RunUntil(() => State == state, atMost: 60);
        client.Run(() => NetworkManager.Instance!.Client.Stop());
        matches.RunUntil(() =>
        {
            Press(Key.Enter);
            return IsLobbyReady();
        });

        matches.RunTo(ServerMatchState.WaitingForPlayers);
        Press(Key.Enter);
        matches.RunUntil(() => State == ClientState.InGame, atMost: 60);
    }

    private bool IsLobbyReady() => client.Run(() =>
        client.Scenes.FindComponent<LobbyView>() is { IsInteractable: true, ViewModel.JoinCommand.CanExecute.Value: true });

    private bool Shows<T>()
        where T : ReactiveView => client.Run(() => client.Scenes.FindComponent<T>() is { IsActivated: true, IsInteractable: true });

    private string Texts() => string.Concat(client.View.Screen.Items.ToArray().Select(item => item.Text));

    private void Press(Key key)
    {
        client.Input.Keyboard.Press(key);
        matches.Run(0.1);
        client.Input.Keyboard.Release(key);
        matches.Run(0.1);
    }
}
