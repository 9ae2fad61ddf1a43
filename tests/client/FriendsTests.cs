using Borvane.Client.Flow;
using Borvane.Client.Flow.State;
using Borvane.Client.Lobby;
using Borvane.Client.Match.Entrance;
using Borvane.Client.Match.Phases;
using Borvane.Client.Ui;
using Borvane.Engine;
using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Core;
using Borvane.Network;
using WQZ;
using MessageCase = Borvane.Protocol.Matchmaking.MatchmakingMessage.MessageOneofCase;

namespace Borvane.Tests.Client;

/// <summary>Friends who play together, on a shared server or in private matches. Some tests use real sockets.</summary>
public sealed class FriendsTests
{
    [Theory]
    [InlineData(TransportKind.Datagram)]
    [InlineData(TransportKind.Websocket)]
    public void Friends_who_join_a_server_at_different_times_play_in_the_same_match(TransportKind transport)
    {
        using var matches = new WholeMatches(transport: transport, isShared: true);
        var friends = Start(matches, 3);
        friends[0].Press(Key.Enter);
        matches.Run(20);
        friends[1].Press(Key.Enter);
        matches.RunTo(ServerMatchState.InGame, atMost: 90);
        friends[2].Press(Key.Enter);
        matches.RunUntil(() => friends[2].Texts.Contains("A match is running. You will join the next one."));
        matches.Run(5);

        matches.KillAllExcept(matches.Session.PlayersInMatch.First(player => player.IsHumanPlayer));
        foreach (var friend in friends.Take(2))
        {
            matches.RunUntil(friend.Shows<PostMatchResultsView>);
            matches.Run(0.5);
            friend.Press(Key.Enter);
        }

        matches.RunUntil(() => friends.All(friend => friend.State == ClientState.InGame), atMost: 120);
        Assert.Equal(3, matches.Session.PlayersInMatch.Count(player => player.IsHumanPlayer));
        Assert.Empty(matches.Errors);
    }

    [Fact]
    public void A_player_who_is_too_slow_for_the_last_seat_joins_the_next_match()
    {
        using var matches = new WholeMatches(new LinkConditions { RoundTrip = 100 }, isShared: true);
        matches.Session.MaxPlayerInMatch.Value = 2;
        var players = Start(matches, 3);
        Array.ForEach(players, player => player.Client.Input.Keyboard.Press(Key.Enter));
        matches.RunUntil(() => players.Any(player => player.Texts.Contains("A match is running. You will join the next one.")));
        matches.RunUntil(() => players.Count(player => player.State == ClientState.InGame) == 2, atMost: 60);

        matches.Run(6);
        var late = players.Single(player => player.State != ClientState.InGame);
        matches.KillAllExcept(matches.Session.PlayersInMatch[0]);
        matches.RunUntil(() => late.State == ClientState.InGame, atMost: 120);
        Assert.Empty(matches.Errors);
    }

    [Theory]
    [InlineData(TransportKind.Datagram)]
    [InlineData(TransportKind.Websocket)]
    public void Friends_join_a_private_match_with_its_code(TransportKind transport)
    {
        using var online = new OnlineMatches(transport);
        var matches = online.Matches;
        var friends = online.StartSignedIn("ann", "bob", "cleo");
        var code = online.Create(friends[0]);
        online.Join(friends[1], code);
        online.Join(friends[2], code);
        matches.RunUntil(() => friends[0].Find<CreateMatchPopupView>().PlayerCount.Text == "2/10");
        friends[0].Use<CreateMatchPopupView>(popup => popup.JoinAsPlayer);
        matches.RunUntil(() => friends.All(friend => friend.State == ClientState.InGame), atMost: 60);
        Assert.Equal(["ann", "bob", "cleo"], matches.Session.PlayersInMatch.Where(player => player.IsHumanPlayer).Select(player => player.PlayerId.Value!).Order());

        matches.Run(6);
        matches.KillAllExcept(matches.Session.PlayersInMatch.Single(player => player.PlayerId.Value == "bob"));
        matches.RunUntil(friends[1].Shows<PostMatchResultsView>);
        friends[1].Return();
        matches.RunUntil(() => friends[1].IsLobbyReady);
        Assert.Empty(matches.Errors);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_player_whose_session_has_expired_is_asked_to_sign_in_again(bool isHost)
    {
        using var online = new OnlineMatches();
        var ann = online.StartSignedIn("ann")[0];

        // Until then the lobby sends requests of its own, which would fail too.
        online.Matches.Run(5);
        online.Backend.EndSessions();
        if (isHost)
        {
            online.OpenPrivateMatches(ann);
            ann.Use<PrivateMatchView>(panel => panel.CreateMatchButton);
        }
        else
        {
            online.Join(ann, "a1b2c3");
        }

        online.Matches.RunUntil(() => ann.Texts.Contains("Please sign in again."));
    }

    [Fact]
    public void Automated_clients_join_a_private_match_without_pressing_a_button()
    {
        using var online = new OnlineMatches();
        var host = online.StartSignedIn("ann")[0];
        var bob = online.StartClient("bob", "-auto", "auto_private_match", "-matchcode", online.Create(host));
        bob.Press(Key.Enter);
        online.Matches.RunUntil(() => host.Find<CreateMatchPopupView>().PlayerCount.Text == "1/10");

        var cleo = online.StartClient("cleo", "-auto", "auto_private_match", "-matchcode", "wrong1");
        cleo.Press(Key.Enter);
        online.Matches.RunUntil(() => cleo.Texts.Contains("No match has this code."));
    }

    [Fact]
    public void An_automated_client_plays_one_match_after_the_other()
    {
        using var matches = new WholeMatches();
        var options = new WorldOptions { Arguments = ["-auto", "auto_public_match"], Content = GameContent.All, Scenes = ClientScenes.All };
        var client = matches.AddClient(options, hero: null, () => ServiceLocator.Register(new ConnectionOptions { Server = matches.Address }));
        var ann = new TestPlayer(matches, client);
        foreach (var isHuman in new[] { true, false })
        {
            matches.RunUntil(() => ann.State == ClientState.InGame, atMost: 90);
            matches.Run(6);
            matches.KillAllExcept(matches.Session.PlayersInMatch.First(player => player.IsHumanPlayer == isHuman));
        }

        matches.RunUntil(() => ann.State == ClientState.InGame, atMost: 90);
    }

    [Theory]
    [InlineData(ServerMatchState.MatchMaking)]
    [InlineData(ServerMatchState.MatchFound)]
    public void A_waiting_player_sees_friends_leave_and_is_told_when_the_server_disappears(ServerMatchState moment)
    {
        using var matches = new WholeMatches(isShared: true);
        var friends = Start(matches, 2);
        Array.ForEach(friends, friend => friend.Press(Key.Enter));
        matches.RunUntil(() => friends.All(friend => friend.Texts.Contains("2 / 10")));
        friends[1].Press(Key.Escape);
        matches.RunUntil(() => friends[0].Texts.Contains("1 / 10"));
        matches.RunTo(moment);
        matches.Run(0.5);
        matches.Server.Run(() => NetworkManager.Instance!.Server.Stop());
        matches.RunUntil(() => friends[0].Texts.Contains("The connection to the match was lost."));
    }

    /// <summary>The winner's client disconnects before the other player sees the winner.</summary>
    [Fact]
    public void The_second_player_sees_the_winner_until_the_results()
    {
        using var matches = new WholeMatches(isShared: true);
        var players = Start(matches, 2);
        Array.ForEach(players, player => player.Press(Key.Enter));
        matches.RunUntil(() => players.All(player => player.State == ClientState.InGame), atMost: 90);
        matches.Run(1);
        var people = matches.Session.PlayersInMatch.Where(player => player.IsHumanPlayer).ToArray();
        matches.KillAllExcept(people);
        matches.KillAllExcept(people[0]);
        matches.RunUntil(() => players.Any(player => player.Shows<PostMatchResultsView>()));
        var second = players.Single(player => !player.Shows<PostMatchResultsView>());
        matches.RunUntil(() => second.Texts.Contains("Match over"));
        matches.Run(2.5);
        Assert.False(second.Shows<PostMatchResultsView>());
        var seen = second.Client.Run(() => ServiceLocator.Resolve<PlayerManager>().TrackedEntity.Value!);
        Assert.Equal((people[0].PlayerId.Value, true), (seen.PlayerId.Value, seen.IsSpawned));

        matches.RunUntil(second.Shows<PostMatchResultsView>);
        matches.RunTo(ServerMatchState.WaitingForPlayers);
        Assert.Empty(matches.Errors);
    }

    /// <summary>The first refusal promises the next match, which is wrong once the server no longer answers.</summary>
    [Fact]
    public void A_player_who_waits_for_the_next_match_is_told_when_there_is_none()
    {
        using var matches = new WholeMatches(isShared: true);
        var players = Start(matches, 2);
        var (early, late) = (players[0], players[1]);
        early.Press(Key.Enter);
        matches.RunTo(ServerMatchState.InGame, atMost: 90);
        late.Press(Key.Enter);
        matches.RunUntil(() => late.Texts.Contains("You will join the next one."));

        matches.Server.Run(() => NetworkManager.Instance!.Server.Register<PasswordBroadcast>(static (_, _) => { }, fromStrangers: true));
        matches.RunUntil(() => late.Texts.Contains("No match this time"), atMost: 60);
        Assert.Contains("We could not get you into a match.", late.Texts);
        Assert.DoesNotContain("You will join the next one.", late.Texts);
    }

    [Theory]
    [InlineData("nowhere", 1, "No match server answers at nowhere:1.")]
    [InlineData("server", WholeMatches.Port, "This server has different content.")]
    public void A_refused_player_is_told_why(string host, int port, string words)
    {
        using var matches = new WholeMatches();
        var options = new WorldOptions { Content = GameContent.All, Scenes = ClientScenes.All };
        var client = matches.AddClient(options, hero: null, () => ServiceLocator.Register(new ConnectionOptions { Server = new(host, port) }));
        var ann = new TestPlayer(matches, client);
        matches.RunUntil(() => ann.IsLobbyReady);
        client.Run(() => new NetworkedScriptableObjects().Use());
        ann.Press(Key.Enter);
        matches.RunUntil(() => ann.Texts.Contains(words));
        matches.Run(1);
        ann.Press(Key.Enter);
        matches.RunUntil(() => ann.IsLobbyReady);
    }

    [Theory]
    [InlineData("the guest leaves", null)]
    [InlineData("the guest loses the connection", "The connection to the match was lost.")]
    [InlineData("the host cancels", "The host has cancelled the match.")]
    public void A_guest_who_waits_for_the_host_can_leave_and_is_told_when_the_match_is_cancelled(string end, string? words)
    {
        using var online = new OnlineMatches();
        var matches = online.Matches;
        var friends = online.StartSignedIn("ann", "bob");
        var (ann, bob) = (friends[0], friends[1]);
        online.Join(bob, online.Create(ann));
        matches.RunUntil(() => bob.Texts.Contains("Waiting for the host"));
        matches.Run(60);
        switch (end)
        {
            case "the guest leaves":
                bob.Press(Key.Escape);
                break;
            case "the guest loses the connection":
                online.Backend.Matchmaking.Disconnect("bob");
                break;
            default:
                ann.Use<CreateMatchPopupView>(popup => popup.CancelMatch);
                break;
        }

        if (words is not null)
        {
            matches.RunUntil(() => bob.Texts.Contains(words));
            matches.Run(1);
            bob.Press(Key.Enter);
        }

        matches.RunUntil(() => bob.IsLobbyReady);
        bob.Play(1);
    }

    /// <summary>After a request without a response, the player can try again in the same dialog.</summary>
    [Theory]
    [InlineData(MessageCase.CreatePrivateMatchRequest)]
    [InlineData(MessageCase.JoinPrivateMatchRequest)]
    [InlineData(MessageCase.JoinPrivateMatchResult)]
    [InlineData(MessageCase.None)]
    public void A_host_who_gets_no_response_sees_an_error_and_can_try_again(MessageCase unanswered)
    {
        using var online = new OnlineMatches();
        var matches = online.Matches;
        var matchmaking = online.Backend.Matchmaking;
        var ann = online.StartSignedIn("ann")[0];
        online.OpenPrivateMatches(ann);
        matchmaking.Ignored = unanswered;
        ann.Use<PrivateMatchView>(panel => panel.CreateMatchButton);
        if (unanswered != MessageCase.CreatePrivateMatchRequest)
        {
            matches.RunUntil(ann.Shows<CreateMatchPopupView>);
            if (unanswered == MessageCase.None)
                matchmaking.Disconnect("ann");
            else
                ann.Use<CreateMatchPopupView>(popup => popup.JoinAsPlayer);
        }

        matches.RunUntil(() => ann.Texts.Contains("Could not reach the match."));
        matches.Run(1);
        ann.Press(Key.Enter);
        matches.Run(1);
        Assert.False(ann.Shows<GenericPopupView>() || ann.Shows<CreateMatchPopupView>());

        matchmaking.Ignored = default;
        ann.Use<PrivateMatchView>(panel => panel.CreateMatchButton);
        matches.RunUntil(ann.Shows<CreateMatchPopupView>);
        ann.Use<CreateMatchPopupView>(popup => popup.JoinAsPlayer);
        matches.RunUntil(() => ann.State == ClientState.InGame, atMost: 60);
    }

    /// <summary>Also when the host only spectates.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Friends_can_leave_and_rejoin_before_a_match_and_play_again_after_it(bool isHostWatching)
    {
        using var online = new OnlineMatches();
        var matches = online.Matches;
        var friends = online.StartSignedIn("ann", "bob");
        var (ann, bob) = (friends[0], friends[1]);
        for (var match = 1; match <= 2; match++)
        {
            var code = online.Create(ann);
            online.Join(bob, "wrong1");
            matches.RunUntil(() => bob.Texts.Contains("No match has this code."));
            bob.Press(Key.Escape);
            matches.RunUntil(() => bob.IsLobbyReady);
            online.Join(bob, code);
            matches.RunUntil(() => bob.Texts.Contains("Waiting for the host"));
            bob.Press(Key.Escape);
            matches.RunUntil(() => bob.IsLobbyReady);
            online.Join(bob, code);
            matches.RunUntil(() => ann.Find<CreateMatchPopupView>().PlayerCount.Text == "1/10");
            ann.Use<CreateMatchPopupView>(popup => isHostWatching ? popup.JoinAsSpectator : popup.JoinAsPlayer);
            matches.RunUntil(() => bob.State == ClientState.InGame, atMost: 60);
            matches.RunUntil(() => ann.State == (isHostWatching ? ClientState.Spectating : ClientState.InGame));

            matches.Run(6);
            matches.KillAllExcept(matches.Session.PlayersInMatch.Single(player => player.PlayerId.Value == "bob"));
            foreach (var player in isHostWatching ? [bob] : friends)
            {
                matches.RunUntil(player.Shows<PostMatchResultsView>);
                matches.Run(0.5);
                player.Press(Key.Enter);
            }

            matches.RunUntil(() => friends.All(friend => friend.IsLobbyReady));
        }

        Assert.Empty(matches.Errors);
    }

    [Fact]
    public void Every_dialog_of_a_private_match_can_be_closed_by_keys_while_it_waits()
    {
        using var online = new OnlineMatches();
        var matches = online.Matches;
        var matchmaking = online.Backend.Matchmaking;
        var ann = online.StartSignedIn("ann")[0];
        online.Create(ann);
        matchmaking.Ignored = MessageCase.JoinPrivateMatchRequest;
        ann.Use<CreateMatchPopupView>(popup => popup.JoinAsPlayer);
        ann.Press(Key.Escape);
        matches.Run(1);
        Assert.False(ann.Shows<CreateMatchPopupView>());
        Assert.True(ann.Client.Selection.Selected?.Get<Control>() is { Reacts: true });

        ann.Press(Key.Escape);
        matches.RunUntil(() => ann.IsLobbyReady);
        matches.Run(20);
        Assert.Equal((ClientState.Start, true), (ann.State, ann.IsLobbyReady));
    }

    /// <summary>Starts the clients of several players, and waits until all are in the lobby.</summary>
    private static TestPlayer[] Start(WholeMatches matches, int count)
    {
        var players = Enumerable.Range(0, count).Select(_ => new TestPlayer(matches, matches.AddClient(hero: null, scenes: ClientScenes.All))).ToArray();
        matches.RunUntil(() => players.All(player => player.IsLobbyReady));
        return players;
    }
}
