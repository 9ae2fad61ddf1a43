using Borvane.Game.Character;
using Borvane.Protocol.Matchmaking;
using Borvane.Protocol.Quests;

namespace Borvane.Game.Core;

/// <summary>
/// The state of the current match in this process. The server stores its players and their results, a client what it receives
/// about the match and its own player.
/// </summary>
public sealed class MatchSessionModel
{
    private readonly ReactiveProperty<int> playersAlive = new(0);
    private readonly ReactiveProperty<int> totalPlayersInMatch = new(0);

    /// <summary>One entry for each networked scene in which a connection is present.</summary>
    public ReactiveCollection<Connection> ConnectionsInMatch { get; } = new();

    public ReactiveCollection<PlayerEntity> PlayersInMatch { get; } = new();

    public ReactiveCollection<SpectatorEntity> SpectatorsInMatch { get; } = new();

    public ReactiveProperty<int> MatchStartCountdown { get; } = new(0);

    /// <summary>The local player's place; -1 while it is not known.</summary>
    public ReactiveProperty<int> ResultPosition { get; } = new(-1);

    /// <summary>The local player's statistics of this match for quests. Only a server without a backend sends them.</summary>
    public ReactiveProperty<QuestSummary?> QuestSummary { get; } = new();

    public Dictionary<PlayerEntity, int> PlayersResults { get; } = [];

    public ReactiveProperty<ServerMatchState> MatchState { get; } = new(ServerMatchState.None);

    public IReadOnlyReactiveProperty<int> PlayersAlive => playersAlive;

    public IReadOnlyReactiveProperty<int> TotalPlayersInMatch => totalPlayersInMatch;

    public ReactiveProperty<string?> MatchGuid { get; } = new();

    public ReactiveProperty<int> MaxPlayerInMatch { get; } = new(0);

    /// <summary>The local player's id; null while nobody plays in this process.</summary>
    public ReactiveProperty<string?> PlayerId { get; } = new();

    public ReactiveProperty<bool> PlayerEntitySpawnCompleted { get; } = new(false);

    public ReactiveProperty<bool> ConnectionAllowed { get; } = new(true);

    public ReactiveProperty<MatchAllocation?> MatchAllocation { get; } = new();

    public ReactiveProperty<MatchCreated?> MatchCreated { get; } = new();

    public ReactiveProperty<PrivateMatchCancelled?> MatchCancelled { get; } = new();

    /// <summary>The connection to the matchmaking was lost before it had named a server.</summary>
    public ReactiveProperty<bool> IsMatchmakingLost { get; } = new(false);

    public ReactiveProperty<JoinPrivateMatchResult?> JoinPrivateMatchResponse { get; } = new();

    public ReactiveProperty<CreatePrivateMatchResponse?> CreatePrivateMatchResponse { get; } = new();

    public void UpdatePlayersAlive(int count) => playersAlive.Value = count;

    public void UpdateTotalPlayersInMatch(int count) => totalPlayersInMatch.Value = count;

    /// <summary>Resets the model for the next match. The match state and the countdown stay until they are set again.</summary>
    public void Reset()
    {
        ConnectionsInMatch.Clear();
        PlayersInMatch.Clear();
        PlayersResults.Clear();
        SpectatorsInMatch.Clear();
        ResultPosition.Value = -1;
        QuestSummary.Value = null;
        MatchGuid.Value = null;
        PlayerId.Value = null;
        PlayerEntitySpawnCompleted.Value = false;
        MatchAllocation.Value = null;
        MatchCreated.Value = null;
        JoinPrivateMatchResponse.Value = null;
        MatchCancelled.Value = null;
        IsMatchmakingLost.Value = false;
        CreatePrivateMatchResponse.Value = null;
        MaxPlayerInMatch.Value = 0;
        ConnectionAllowed.Value = true;
        UpdatePlayersAlive(0);
        UpdateTotalPlayersInMatch(0);
    }
}
