using Borvane.Client.Heroes;
using Borvane.Engine;
using Borvane.Game.Bots;
using Borvane.Game.Character;
using Borvane.Game.Core;
using Borvane.Game.Match;
using Borvane.Network;
using Borvane.Protocol.Matchmaking;
using Borvane.Protocol.PlayerData;
using Google.Protobuf;
using WQZ;

namespace Borvane.Tests.Game;

public sealed class WholeMatchTests
{
    [Fact]
    public void A_server_runs_several_matches_and_all_players_get_their_places()
    {
        using var matches = new WholeMatches();
        World[] clients = [matches.AddClient("id_item_hero_bao"), matches.AddClient("id_item_hero_outlaw")];
        for (var round = 0; round < 2; round++)
        {
            matches.RunTo(ServerMatchState.InGame);
            matches.Run(0.5);
            Assert.Equal(10, matches.Session.PlayersInMatch.Count);
            Assert.All(clients.Select(Own), own =>
                Assert.Equal((10, 10, -1), (own.PlayersAlive.Value, own.TotalPlayersInMatch.Value, own.ResultPosition.Value)));

            var people = matches.Session.PlayersInMatch.Where(player => player.IsHumanPlayer).ToArray();
            var winner = people.Single(player => player.PlayerLoadOutData.Value!.CharacterItemId == "id_item_hero_bao");
            var second = people.Single(player => player != winner);
            matches.KillAllExcept(winner, second);
            matches.Server.Run(second.ServerCmdKillSelf);
            matches.RunTo(ServerMatchState.EndGame);
            matches.Run(0.5);
            Assert.Equal([1, 2], clients.Select(client => Own(client).ResultPosition.Value));

            foreach (var client in clients)
                matches.Leave(client);

            matches.RunTo(ServerMatchState.WaitingForPlayers);
            matches.Run(3);
            Assert.Equal(1, new Footprint(matches.Server).CountOf<NetworkManager>());
            foreach (var client in clients)
                matches.Enter(client);
        }

        Assert.Empty(matches.Errors);
    }

    [Theory]
    [InlineData(ServerMatchState.MatchMaking)]
    [InlineData(ServerMatchState.AllocateBots)]
    [InlineData(ServerMatchState.Loading)]
    [InlineData(ServerMatchState.MatchFound)]
    [InlineData(ServerMatchState.Starting)]
    [InlineData(ServerMatchState.InGame)]
    [InlineData(ServerMatchState.EndGame)]
    public void After_all_players_have_left_the_server_soon_starts_a_new_lobby(ServerMatchState state)
    {
        using var matches = new WholeMatches();
        var client = matches.AddClient();
        matches.RunTo(state == ServerMatchState.EndGame ? ServerMatchState.InGame : state);
        if (state == ServerMatchState.EndGame)
        {
            matches.Run(0.5);
            matches.KillAllExcept(matches.Session.PlayersInMatch[0]);
            matches.RunTo(state);
        }

        matches.Leave(client);
        matches.RunTo(ServerMatchState.WaitingForPlayers);
        matches.Run(3);
        matches.Enter(client);
        matches.RunTo(ServerMatchState.InGame);
        Assert.Empty(matches.Errors);
    }

    [Fact]
    public void Every_seat_is_used_once_even_if_players_leave_or_join_at_the_last_moment()
    {
        using var matches = new WholeMatches();
        matches.AddClient();
        var leaves = matches.AddClient();
        var lobby = matches.Server.Run(ServiceLocator.Resolve<MatchMakingModel>);
        matches.RunUntil(() => lobby.PlayerSessions.Count == 2);
        matches.Leave(leaves);
        matches.RunTo(ServerMatchState.AllocateBots);
        Assert.Single(lobby.PlayerSessions);

        matches.Server.Run(() => lobby.Seat(new() { PlayerId = "late", LoadOut = new() }));
        matches.RunTo(ServerMatchState.Loading);

        Assert.Equal(8, lobby.ConnectedPlayers.Count(player => player.IsBot));
        Assert.Empty(matches.Errors);
    }

    [Fact]
    public void If_the_last_players_die_in_one_tick_one_of_them_survives_and_wins()
    {
        using var matches = new WholeMatches();
        matches.AddClient();
        matches.RunTo(ServerMatchState.InGame);
        matches.Run(0.5);
        PlayerEntity[] players = [.. matches.Session.PlayersInMatch];
        matches.Server.Run(() => Array.ForEach(players, player => player.ServerCmdKillSelf()));
        matches.RunTo(ServerMatchState.EndGame);
        matches.Run(0.5);

        Assert.Equal(Enumerable.Range(1, players.Length), players.Select(player => matches.Session.PlayersResults[player]).Order());
        Assert.Equal(1, matches.Session.PlayersResults[players.Single(player => player.IsAlive.Value)]);
        Assert.Empty(matches.Errors);
    }

    [Fact]
    public void A_player_who_leaves_no_longer_counts_and_the_others_keep_their_places()
    {
        using var matches = new WholeMatches();
        var stays = matches.AddClient();
        var leaves = matches.AddClient();
        matches.RunTo(ServerMatchState.InGame);
        matches.Run(0.5);
        matches.Leave(leaves);
        matches.Run(0.5);
        Assert.Equal(9, Own(stays).PlayersAlive.Value);

        matches.Server.Run(matches.Session.PlayersInMatch.Single(player => player.IsHumanPlayer).ServerCmdKillSelf);
        matches.Run(0.5);
        Assert.Equal(9, Own(stays).ResultPosition.Value);
        Assert.Equal(ServerMatchState.InGame, matches.State);
        Assert.Empty(matches.Errors);
    }

    [Fact]
    public void Session_ids_stay_secret_and_a_player_id_alone_gives_no_seat()
    {
        using var matches = new WholeMatches();
        var honest = matches.AddClient();
        var cheater = matches.AddClient(hero: null);
        matches.RunUntil(() => matches.Server.Run(() => ServiceLocator.Resolve<MatchMakingModel>().PlayerSessions.Count) == 1);
        cheater.Run(() =>
        {
            StarterLoadOut.Choose(cheater.Assets.All<CharacterItemData>()[0]);
            StraightIntoMatch.In(cheater)!.Enter();
            Own(cheater).PlayerId.Value = Own(honest).PlayerId.Value;
        });
        matches.RunUntil(() => StraightIntoMatch.In(cheater)!.CloseReason is not null);

        var witness = matches.AddClient();
        matches.RunTo(ServerMatchState.InGame);
        matches.Run(0.5);
        var secret = honest.Run(() => ServiceLocator.Resolve<PlayerLoadOutSelectionModel>().SessionId.Value);
        Assert.Single(matches.Session.PlayersInMatch, player => player.SessionId.Value == secret);
        var seen = witness.Run(() => ServiceLocator.Resolve<InstancesManager<PlayerEntity>>().Instances);
        Assert.All(seen, player =>
        {
            var loadOut = player.PlayerLoadOutData.Value!;
            Assert.Equal(("", "", "", ""), (player.SessionId.Value, player.WalletId.Value, loadOut.SessionId, loadOut.WalletId));
        });

        // A client that knew a player's id could take its seat in the next lobby.
        Assert.DoesNotContain(seen, player => player.PlayerId.Value == Own(honest).PlayerId.Value);
    }

    [Fact]
    public void Leaving_right_after_death_logs_no_errors()
    {
        using var matches = new WholeMatches();
        var client = matches.AddClient();
        matches.RunTo(ServerMatchState.InGame);
        matches.Run(1);
        var events = client.Run(ServiceLocator.Resolve<IStateEvents>);
        matches.Server.Run(matches.Session.PlayersInMatch.Single(player => player.IsHumanPlayer).ServerCmdKillSelf);

        // The spectator is spawned three seconds after the death, when the client has already unloaded the map.
        matches.Run(2.75);
        client.Run(events.EndSpectate);
        matches.Run(0.1);
        client.Run(() => events.CompletePostMatch(restart: false));
        matches.RunUntil(() => StraightIntoMatch.In(client) is not null);
        matches.Run(2);

        Assert.Empty(matches.Errors);
    }

    [Fact]
    public void No_more_players_are_accepted_than_there_are_seats()
    {
        using var matches = new WholeMatches();
        var log = new List<string>();
        matches.Server.Log.Written += line => log.Add(line.Text);
        matches.Session.MaxPlayerInMatch.Value = 3;
        World[] clients = [.. Enumerable.Range(0, 5).Select(_ => matches.AddClient())];
        matches.RunTo(ServerMatchState.InGame);
        matches.Run(0.5);

        Assert.Equal(3, matches.Session.PlayersInMatch.Count(player => player.IsHumanPlayer));
        Assert.Equal(2, clients.Count(client => StraightIntoMatch.In(client)?.CloseReason is not null));
        Assert.All(log.Where(line => line.StartsWith("Kicking ")), line => Assert.EndsWith(": all seats are taken", line));
        Assert.Empty(matches.Errors);
    }

    [Fact]
    public void The_log_names_players_who_joined_were_refused_or_won()
    {
        using var matches = new WholeMatches();
        var log = new List<string>();
        matches.Server.Log.Written += line => log.Add(line.Text);
        matches.AddClient();
        matches.RunTo(ServerMatchState.InGame);
        matches.Run(0.5);
        var late = matches.AddClient();
        matches.RunUntil(() => StraightIntoMatch.In(late)?.CloseReason is not null);
        matches.Enter(late);
        matches.Run(3);
        var winner = matches.Session.PlayersInMatch.Single(player => player.IsHumanPlayer);
        matches.KillAllExcept(winner);
        matches.RunTo(ServerMatchState.EndGame);

        Assert.Single(log, line => line.StartsWith($"{winner.PlayerName.Value} has joined: client 0 ("));
        Assert.Single(log, line => line.EndsWith(" was refused: a match is running."));
        Assert.Single(log, "connectionAllowed:False");
        Assert.Single(log, $"The match was won by {winner.PlayerName.Value}.");
    }

    [Fact]
    public void A_server_that_accepts_nobody_logs_the_reason()
    {
        var log = new List<string>();
        using var matches = new WholeMatches(surround: () =>
        {
            World.Current.Log.Written += line => log.Add(line.Text);
            ServiceLocator.Register(new global::Mixed.Profile { MetaServer = new() { Hostname = "backend.example" } });
        });
        Assert.Single(log, line => line.StartsWith("Nobody can play here: "));
    }

    [Fact]
    public void A_hero_has_its_perks_but_none_beyond_its_slots()
    {
        using var matches = new WholeMatches();
        matches.AddClient();
        var cheater = matches.AddClient();
        cheater.Run(() =>
        {
            var selection = ServiceLocator.Resolve<PlayerLoadOutSelectionModel>();
            var perks = new CharacterEquipment { Perks = { Enumerable.Repeat(selection.SelectedPerksAssetIds[0], 100) } };
            selection.UpdateSelectedPerksAssetIds(new() { Entries = { [selection.SelectedHeroAssetId.Value!] = perks } });
        });
        matches.RunTo(ServerMatchState.InGame);

        Assert.Equal(
            [
                "perk_covert_assassin_01 perk_covert_last_ditch_01 perk_gunner_low_blow_01",
                "perk_covert_last_ditch_01 perk_covert_last_ditch_01 perk_covert_last_ditch_01",
            ],
            matches.Session.PlayersInMatch
                .Where(player => player.IsHumanPlayer)
                .Select(player => string.Join(' ', player.AbilityManager.PerksAbilitySpecs.Select(perk => perk!.Ability.AssetName).Order()))
                .Order());
    }

    [Fact]
    public void Unreadable_seats_and_unknown_heroes_do_not_stop_a_match()
    {
        using var matches = new WholeMatches();
        var plays = matches.AddClient();
        var stranger = matches.AddClient();
        matches.RunUntil(() => matches.Server.Run(() => ServiceLocator.Resolve<MatchMakingModel>().PlayerSessions.Count) == 2);
        matches.Server.Run(() =>
        {
            var lobby = ServiceLocator.Resolve<MatchMakingModel>();
            var withoutSession = Convert.ToBase64String(new PlayerLoadOutData { PlayerName = "Ann" }.ToByteArray());
            foreach (var data in (string?[])[null, "", "no base64", "AAAA", withoutSession])
                lobby.Expect(new PlayerSession { PlayerId = "unreadable", PlayerData = data });

            Assert.Equal(2, lobby.PlayerSessions.Count);
            var id = Own(stranger).PlayerId.Value;
            lobby.PlayerSessions.Single(session => session.PlayerId == id).LoadOut!.CharacterItemId = "id_item_hero_unknown";
        });
        matches.RunTo(ServerMatchState.InGame);
        matches.Run(1);

        Assert.Single(matches.Session.PlayersInMatch, player => player.IsHumanPlayer);
        Assert.Equal(9, Own(plays).PlayersAlive.Value);
        Assert.False(stranger.Run(() => NetworkManager.Instance is { IsClient: true }));
    }

    [Fact]
    public void Clients_that_never_identify_their_player_take_no_seats_and_are_kicked()
    {
        using var matches = new WholeMatches(isShared: true);
        matches.Session.MaxPlayerInMatch.Value = 2;
        for (var i = 0; i < 2; i++)
        {
            var silent = matches.AddClient();
            matches.RunUntil(() => !string.IsNullOrEmpty(Own(silent).PlayerId.Value));
            Own(silent).PlayerId.Value = "";
        }

        matches.RunUntil(() => CountClients() == 2);
        matches.Run(1);
        Assert.Equal(ServerMatchState.WaitingForPlayers, matches.State);
        var plays = matches.AddClient();
        matches.RunUntil(() => CountClients() == 3, atMost: 5);
        matches.RunUntil(() => CountClients() == 1, atMost: 11);
        Assert.Equal(ServerMatchState.MatchMaking, GameMatch.StateOf(plays));
        Assert.Empty(matches.Errors);

        int CountClients() => matches.Server.Run(() => NetworkManager.Instance!.Server.Clients.Count);
    }

    [Fact]
    public void A_player_who_has_reconnected_keeps_the_seat_when_the_old_connection_ends()
    {
        using var matches = new WholeMatches();
        matches.AddClient();
        var reconnects = matches.AddClient();
        var lobby = matches.Server.Run(ServiceLocator.Resolve<MatchMakingModel>);
        matches.RunUntil(() => lobby.PlayerSessions.Count == 2);
        var id = Own(reconnects).PlayerId.Value;
        matches.Server.Run(() => lobby.Seat(lobby.PlayerSessions.Single(seat => seat.PlayerId == id) with { }));
        matches.Leave(reconnects);

        Assert.Equal(2, lobby.PlayerSessions.Count);
    }

    /// <summary>Such clients could keep all seats from bots, so that the only other player would win at once.</summary>
    [Theory]
    [InlineData(true, 2)]
    [InlineData(false, 1)]
    public void A_client_without_a_player_id_or_a_hero_blocks_no_seat(bool hasHero, int people)
    {
        using var matches = new WholeMatches();
        matches.AddClient();
        var (cheater, id) = AddSilentClient(matches);
        cheater.Run(() =>
        {
            var loadOut = ServiceLocator.Resolve<PlayerLoadOutSelectionModel>().Describe("Ann");
            loadOut.CharacterAssetId = hasHero ? loadOut.CharacterAssetId : "";
            FindSeat(cheater)!.CmdSetPlayerSession(new PlayerSession { PlayerId = id, PlayerData = loadOut.ToByteString().ToBase64() });
        });
        matches.RunTo(ServerMatchState.InGame);
        matches.Run(0.5);

        Assert.Equal((people, 10), (matches.Session.PlayersInMatch.Count(player => player.IsHumanPlayer), matches.Session.PlayersInMatch.Count));
    }

    [Fact]
    public void A_client_cannot_use_the_seat_of_its_earlier_connection()
    {
        using var matches = new WholeMatches();
        var (cheater, id) = AddSilentClient(matches);
        var session = cheater.Run(() => ServiceLocator.Resolve<PlayerLoadOutSelectionModel>().SessionId.Value);
        matches.Server.Run(() => ServiceLocator.Resolve<MatchMakingModel>().Seat(new() { PlayerId = id, LoadOut = new() { SessionId = session } }));
        cheater.Run(() => FindSeat(cheater)!.CmdSetPlayerId(id));
        matches.RunUntil(() => StraightIntoMatch.In(cheater)?.CloseReason is not null, atMost: 5);
    }

    [Fact]
    public void A_client_that_identifies_its_player_after_the_lobby_has_closed_gets_no_character()
    {
        using var matches = new WholeMatches();
        matches.AddClient();
        var (late, id) = AddSilentClient(matches);
        matches.RunTo(ServerMatchState.Loading);
        late.Run(() =>
        {
            var seat = FindSeat(late)!;
            var loadOut = ServiceLocator.Resolve<PlayerLoadOutSelectionModel>().Describe("Ann");
            seat.CmdSetPlayerSession(new PlayerSession { PlayerId = id, PlayerData = loadOut.ToByteString().ToBase64() });
            seat.CmdSetPlayerId(id);
        });
        matches.RunTo(ServerMatchState.InGame);

        Assert.Equal(10, matches.Session.PlayersInMatch.Count);
        Assert.Empty(matches.Errors);
    }

    [Fact]
    public void A_client_that_never_finishes_loading_delays_the_match_only_for_a_limited_time()
    {
        using var matches = new WholeMatches();
        var plays = matches.AddClient();
        var loads = matches.AddClient();
        matches.RunTo(ServerMatchState.AllocateBots);
        loads.Run(() => NetworkManager.Instance!.Scenes.Processor = new EndlessLoad());
        matches.RunTo(ServerMatchState.Starting);
        matches.Run(10);
        Assert.Equal(ServerMatchState.Starting, matches.State);

        matches.RunTo(ServerMatchState.InGame, atMost: 10);
        matches.Run(1);
        Assert.Equal((9, 10), (Own(plays).PlayersAlive.Value, Own(plays).TotalPlayersInMatch.Value));

        // The bots had to wait too, but must not start to look for a fight earlier because of that.
        Assert.All(matches.Session.PlayersInMatch, player => Assert.Null(player.Get<BotMind>()!.Trail));
        Assert.Empty(matches.Errors);
    }

    [Fact]
    public void A_loading_client_keeps_its_time_when_another_one_leaves()
    {
        using var matches = new WholeMatches();
        var leaves = matches.AddClient();
        var loads = matches.AddClient();
        matches.RunTo(ServerMatchState.AllocateBots);
        loads.Run(() => NetworkManager.Instance!.Scenes.Processor = new EndlessLoad());
        matches.RunTo(ServerMatchState.Starting);
        matches.Run(1);
        matches.Leave(leaves);
        matches.Run(1);

        Assert.Equal(-1, matches.Session.MatchStartCountdown.Value);
    }

    /// <summary>Adds a client that connects, but sends neither its load-out nor its player's id, which is returned.</summary>
    private static (World Client, string Id) AddSilentClient(WholeMatches matches)
    {
        var client = matches.AddClient();
        matches.RunUntil(() => !string.IsNullOrEmpty(Own(client).PlayerId.Value));
        var id = Own(client).PlayerId.Value!;
        Own(client).PlayerId.Value = "";

        // With a backend, a client sends no load-out.
        client.Run(() => ServiceLocator.Register(new global::Mixed.Profile { MetaServer = new() { Hostname = "backend.example" } }));
        matches.RunUntil(() => FindSeat(client) is not null);
        return (client, id);
    }

    private static MatchMakingPlayerEntity? FindSeat(World client) => client.Run(() => NetworkManager.Instance?.Objects.Spawned.Values
        .Select(thing => thing.Get<MatchMakingPlayerEntity>())
        .SingleOrDefault(player => player is { IsOwner: true }));

    private static MatchSessionModel Own(World client) => WholeMatches.SessionOf(client);
}
