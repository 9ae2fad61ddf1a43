using Borvane.Game.Character;
using Borvane.Game.Core;
using Borvane.Protocol.Quests;
using Google.Protobuf;

namespace Borvane.Game.Match;

/// <summary>Counts the players who are alive, and ranks all players: the dead when they die, the others at the end.</summary>
public sealed class PlayerAliveTracker : NetworkComponent
{
    private const float SendEvery = 0.1f;

    private readonly SyncValue<byte> aliveCounter = new(interval: SendEvery);
    private readonly SyncValue<byte> totalPlayers = new(interval: SendEvery);
    private readonly NetworkCall<int> resultRpc = new(CallKind.Target);
    private readonly NetworkCall<string?> questSummaryRpc = new(CallKind.Target);
    private readonly CompositeDisposable disposable = [];
    private MatchSessionModel matchSessionModel = null!;

    protected override void Register(NetworkMembers members) => members
        .Add(aliveCounter, totalPlayers)
        .Add(resultRpc, place => matchSessionModel.ResultPosition.Value = place)
        .Add(questSummaryRpc, summary => matchSessionModel.QuestSummary.Value = QuestSummary.Parser.ParseFrom(ByteString.FromBase64(summary)));

    protected override void Created()
    {
        matchSessionModel = ServiceLocator.Resolve<MatchSessionModel>();
        aliveCounter.Changed += (_, count, asServer) =>
        {
            if (!asServer)
                matchSessionModel.UpdatePlayersAlive(count);
        };
        totalPlayers.Changed += (_, count, asServer) =>
        {
            if (!asServer)
                matchSessionModel.UpdateTotalPlayersInMatch(count);
        };
    }

    protected override void ServerStarted()
    {
        matchSessionModel.MaxPlayerInMatch.Listen(this, disposable, count => totalPlayers.Value = (byte)count);
        matchSessionModel.PlayersInMatch.Added.Listen(this, disposable, added => Watch(added.Value));
        matchSessionModel.PlayersInMatch.Removed.Listen(this, disposable, _ => CountAlive());
        matchSessionModel.MatchState.Where(state => state == ServerMatchState.EndGame).Take(1).Listen(this, disposable, _ => SendEndGameResults());
    }

    protected override void ServerStopped() => disposable.Clear();

    private int CountAlive()
    {
        var alive = 0;
        foreach (var player in matchSessionModel.PlayersInMatch)
            alive += player.IsAlive.Value ? 1 : 0;

        aliveCounter.Value = (byte)alive;
        return alive;
    }

    /// <summary>
    /// Ranks the player at its death. Stops when the player leaves the match, as the pool may reuse the character for another.
    /// </summary>
    private void Watch(PlayerEntity player)
    {
        CountAlive();
        player.IsAlive
            .TakeUntil(matchSessionModel.PlayersInMatch.Removed.Where(removed => removed.Value == player))
            .Where(isAlive => !isAlive)
            .Listen(this, disposable, _ => Place(player));
    }

    private void Place(PlayerEntity player)
    {
        var alive = CountAlive();
        var place = alive + 1;
        matchSessionModel.PlayersResults[player] = place;
        Log.Info($"[AliveTracker] {player.Object.Name} is {place} place.", player);
        Tell(player, place);
        if (alive == 1)
            matchSessionModel.PlayersInMatch.First(other => other.IsAlive.Value).SetVictory();

        UpdateQuestProgression(player);
    }

    private void SendEndGameResults()
    {
        NameWinners();
        foreach (var player in matchSessionModel.PlayersInMatch)
        {
            if (!matchSessionModel.PlayersResults.TryAdd(player, 1))
                continue;

            // The others see the winner after the winner's client has left.
            player.NetworkObject!.OutlivesOwner = true;
            Log.Info($"[AliveTracker] {player.Object.Name} | {player.PlayerId.Value} is winner.", player);
            if (ServiceLocator.TryResolve<ServerAnalyticService>(out var analytics))
                analytics.RecordLastHeldWeapon(player);

            UpdateQuestProgression(player);
        }

        foreach (var (player, place) in matchSessionModel.PlayersResults)
            Tell(player, place);
    }

    private void NameWinners()
    {
        var left = matchSessionModel.PlayersInMatch.Where(player => !matchSessionModel.PlayersResults.ContainsKey(player)).ToArray();
        if (left.Length != 1 && !Array.Exists(left, player => player.IsHumanPlayer))
        {
            Log.Info("Nobody won the match.");
            return;
        }

        var winners = left.Select(player => player.IsHumanPlayer ? player.PlayerName.Value : $"{player.PlayerName.Value} (a bot)");
        Log.Info($"The match was won by {string.Join(", ", winners)}.");
    }

    private void Tell(PlayerEntity player, int place)
    {
        if (player.IsOwnerActive)
            resultRpc.Send(place, player.Owner);
    }

    private void UpdateQuestProgression(PlayerEntity player)
    {
        if (!player.HasOwner || !ServiceLocator.TryResolve<QuestSessionModel>(out var quests))
            return;

        quests.UpdateRank(player, matchSessionModel.PlayersResults[player]);
        if (quests.GetQuestSummary(player) is not { } summary)
        {
            Log.Warning("Quest summary should not be null", player);
            return;
        }

        if (ServiceLocator.TryResolve<IServerMatchResultService>(out var results))
            results.SendQuestProgress(summary);

        // Without a backend the player's client stores the quests.
        if (player.IsOwnerActive && ProfileLoader.IsEmbedded(ServiceLocator.Resolve<global::Mixed.Profile>()))
            questSummaryRpc.Send(summary.ToByteString().ToBase64(), player.Owner);
    }
}
