using System.Text.Json;
using Borvane.Engine;
using Borvane.Game.Core;
using Borvane.Game.Match;
using Borvane.Network;
using Borvane.Protocol.Match;
using Borvane.Protocol.Quests;
using WQZ;

namespace Borvane.Tests.Game;

public sealed class MatchReportTests
{
    private const string PlayerLeft = "/api/v1/report/player-left";

    [Fact]
    public void The_backend_gets_reports_about_the_match_its_quests_and_players_who_left()
    {
        using var backend = new Backend();
        var hosting = new ScriptedHosting();
        using var matches = Host(backend, hosting, out var log);
        World[] clients = [matches.AddClient("id_item_hero_bao"), matches.AddClient("id_item_hero_outlaw")];
        var ids = Begin(matches, hosting, clients);
        var absent = backend.Await(PlayerLeft).Single();
        Assert.Equal($"admin {GameMatch.AdminKey}", absent.Key);
        Assert.Matches("(?s)name=match-id\r\n\r\nmatch-7\r\n.*name=player-id\r\n\r\nlate riser\r\n", absent.Text);

        // One player dies first, and spectates for a while.
        var players = matches.Session.PlayersInMatch.Where(player => player.IsHumanPlayer).ToDictionary(player => player.PlayerId.Value!);
        matches.Server.Run(players[ids[1]].ServerCmdKillSelf);
        matches.Run(0.1);
        var fallen = QuestSummary.Parser.ParseFrom(backend.Await("/api/v1/quest/update_progression")[0].Body);
        Assert.Equal((ids[1], 9, "0xWallet1"), (fallen.PlayerId, fallen.Rank, fallen.WalletId));
        matches.RunUntil(() => matches.Session.SpectatorsInMatch.Count == 1);
        matches.Leave(clients[1]);
        matches.RunUntil(() => matches.Session.SpectatorsInMatch.Count == 0);
        Assert.Contains(ids[1], backend.Await(PlayerLeft, 2)[1].Text);

        matches.KillAllExcept(players[ids[0]]);
        matches.RunTo(ServerMatchState.EndGame);
        var best = QuestSummary.Parser.ParseFrom(backend.Await("/api/v1/quest/update_progression", 2)[1].Body);
        Assert.Equal((ids[0], 1), (best.PlayerId, best.Rank));

        matches.Leave(clients[0]);
        Assert.Contains(ids[0], backend.Await(PlayerLeft, 3)[2].Text);
        matches.RunTo(ServerMatchState.WaitingForPlayers);
        Assert.Single(log, $"Reporting player {ids[0]} left match match-7");
        var result = backend.Await("/api/v1/admin/match/result").Single();
        Assert.Equal(($"admin {GameMatch.AdminKey}", "application/x-protobuf"), (result.Key, result.Type));
        var summary = MatchSummary.Parser.ParseFrom(result.Body);
        Assert.Equal("match-7", summary.MatchId);
        Assert.Equal(Enumerable.Range(1, 9), summary.PlayerStats.Select(player => (int)player.Score["rank"]).Order());
        Assert.Equal(ids[0], summary.PlayerStats.Single(player => player.Score["rank"] == 1).PlayerId);
        Assert.Equal(summary.MatchDuration, (summary.MatchReportTime - summary.MatchStartTime).Seconds);
        Assert.Contains("match-7", backend.Await("/api/v1/report/match-end").Single().Text);

        var batch = backend.Await("/applications/game/events").Single();
        Assert.Equal(("relay-key", "application/json; charset=UTF-8"), (batch.Key, batch.Type));
        using var json = JsonDocument.Parse(batch.Body);
        var events = json.RootElement.GetProperty("events").EnumerateArray().ToArray();
        Assert.Equal(
            [.. Enumerable.Repeat("borvane_hero_match_finish_event", 9), "borvane_end_of_match_event"],
            events.Select(each => each.GetProperty("event_name").GetString()));
        Assert.Equal(batch.Text.ToLowerInvariant(), batch.Text);
        Assert.Equal("7", events[^1].GetProperty("event_data").GetProperty("number_of_bots").GetRawText());
        Assert.Equal($"\"{summary.MatchDuration}\"", events[^1].GetProperty("event_data").GetProperty("match_seconds").GetRawText());

        // The events belong to the two players and to the match itself. The dead player's character has long been reused for
        // another one.
        var attributions = backend.Await("/events", 3).Select(each => JsonDocument.Parse(each.Body).RootElement.GetProperty("identity").GetRawText());
        Assert.Equal(
            [Identity("", ""), .. ids.Select((id, index) => Identity($"0xWallet{index}", id))],
            attributions.Order(StringComparer.Ordinal));

        matches.RunTo(ServerMatchState.WaitingForPlayers);
        Assert.Empty(matches.Errors);
        Assert.DoesNotContain(log, line => line.Contains("-key") || line.Contains("not accepted"));

        static string Identity(string address, string player) => $$"""{"address": "{{address}}", "customerUserId": "{{player}}"}""";
    }

    [Fact]
    public void A_backend_that_never_responds_does_not_delay_the_match()
    {
        using var backend = new Backend(answers: false);
        var hosting = new ScriptedHosting();
        using var matches = Host(backend, hosting, out var log);
        var client = matches.AddClient();
        Begin(matches, hosting, client);
        matches.KillAllExcept(matches.Session.PlayersInMatch.Single(player => player.IsHumanPlayer));
        matches.RunTo(ServerMatchState.EndGame);
        matches.Leave(client);
        matches.RunTo(ServerMatchState.WaitingForPlayers);
        matches.Run(31);
        Assert.Equal(["InitSDK", "ProcessReady"], hosting.Calls[^2..]);
        Assert.Single(log, line => line.Contains("/api/v1/admin/match/result was not accepted"));
        Assert.Empty(matches.Errors);
    }

    [Fact]
    public void A_player_who_leaves_before_the_start_is_reported_once()
    {
        using var backend = new Backend();
        var hosting = new ScriptedHosting();
        using var matches = Host(backend, hosting, out var log);
        World[] clients = [matches.AddClient(), matches.AddClient()];
        Seat(matches, hosting, clients);
        matches.RunUntil(() => matches.Session.PlayersInMatch.Count(player => player.IsHumanPlayer) == 2, atMost: 60);
        Assert.Equal(ServerMatchState.Starting, matches.State);
        var id = WholeMatches.SessionOf(clients[1]).PlayerId.Value;
        matches.Leave(clients[1]);
        matches.RunTo(ServerMatchState.InGame);

        Assert.Equal([$"Reporting player {id} left match match-7", "Reporting player late riser left match match-7"], log.Where(line => line.StartsWith("Reporting player ") && line.Contains(" left ")));
    }

    [Fact]
    public void A_player_who_still_loads_at_the_start_is_reported_as_absent()
    {
        using var backend = new Backend();
        var hosting = new ScriptedHosting();
        using var matches = Host(backend, hosting, out var log);
        World[] clients = [matches.AddClient(), matches.AddClient()];
        Seat(matches, hosting, clients);
        matches.RunTo(ServerMatchState.AllocateBots);
        clients[1].Run(() => NetworkManager.Instance!.Scenes.Processor = new EndlessLoad());
        var id = WholeMatches.SessionOf(clients[1]).PlayerId.Value;
        matches.RunTo(ServerMatchState.InGame);
        matches.Leave(clients[1]);
        matches.Run(1);

        Assert.Single(log, $"Reporting player {id} left match match-7");
    }

    [Fact]
    public void An_empty_match_ends_and_the_next_one_has_its_own_number_of_players()
    {
        using var backend = new Backend();
        var hosting = new ScriptedHosting();
        var listens = new List<bool>();
        hosting.OnReady = server =>
        {
            listens.Add(NetworkManager.Instance is { IsServer: true });
            server.OnStartGameSession(new GameSession { Name = $"match {listens.Count}", GameProperties = [new("MaxPlayersInMatch", "4")] });
        };
        using var matches = Host(backend, hosting, out _);
        matches.Run(15 * 60 + 5);
        Assert.Equal([true, true], listens);
        Assert.Equal(("match 2", 4), (matches.Session.MatchGuid.Value, matches.Session.MaxPlayerInMatch.Value));

        var client = matches.AddClient();
        matches.RunUntil(() => !string.IsNullOrEmpty(WholeMatches.SessionOf(client).PlayerId.Value));

        // The hosting service may announce a player long after it has connected.
        matches.Run(10);
        hosting.Reserve(client, "0xWallet");
        matches.RunTo(ServerMatchState.InGame);
        Assert.Equal(4, matches.Session.PlayersInMatch.Count);
        Assert.Empty(matches.Errors);
    }

    private static WholeMatches Host(Backend backend, ScriptedHosting hosting, out List<string> log)
    {
        var lines = log = [];
        return new WholeMatches(surround: () =>
        {
            World.Current.Log.Written += line => lines.Add(line.Text);
            ServiceLocator.Register(backend.Profile);
            ServiceLocator.Register<IGameLiftServer>(hosting);
        });
    }

    /// <summary>Reserves seats for the clients and for one player who never joins, and starts the match.</summary>
    private static string[] Begin(WholeMatches matches, ScriptedHosting hosting, params World[] clients)
    {
        Seat(matches, hosting, clients);
        matches.RunTo(ServerMatchState.InGame);
        matches.Run(0.5);
        return [.. clients.Select(client => WholeMatches.SessionOf(client).PlayerId.Value!)];
    }

    private static void Seat(WholeMatches matches, ScriptedHosting hosting, World[] clients)
    {
        matches.RunUntil(() => clients.All(client => !string.IsNullOrEmpty(WholeMatches.SessionOf(client).PlayerId.Value)));
        for (var i = 0; i < clients.Length; i++)
            hosting.Reserve(clients[i], $"0xWallet{i}");

        hosting.Process!.OnStartGameSession(new GameSession { Name = "match-7" });
        hosting.Reserve("late riser", new() { PlayerName = "Late Riser", SessionId = "asleep" });
    }
}
