using Borvane.Game.Core;
using Borvane.Protocol.Matchmaking;
using Google.Protobuf;

namespace Borvane.Game.Match;

/// <summary>
/// The lobby of the next match. On the server it contains which players are expected and which are there, on a client only what
/// the server has sent.
/// </summary>
public sealed class MatchMakingModel
{
    private readonly ReactiveProperty<int> matchMakingCountdown = new(0);
    private readonly ReactiveProperty<int> playersMatched = new(0);
    private readonly ReactiveProperty<int> peopleMatched = new(0);
    private readonly ReactiveProperty<int> maxPlayerCount = new(0);

    public ReactiveCollection<PlayerSession> PlayerSessions { get; } = new();

    /// <summary>The players in the lobby: bots, and clients that have identified their player.</summary>
    public ReactiveCollection<MatchMakingPlayerEntity> ConnectedPlayers { get; } = new();

    /// <summary>Whether players and bots have taken all seats. A client takes one when it identifies its player.</summary>
    public bool IsFull => ServiceLocator.Resolve<MatchSessionModel>().MaxPlayerInMatch.Value is > 0 and var seats
        && PlayerSessions.Count + ConnectedPlayers.Count(player => player.IsBot) >= seats;

    public IReadOnlyReactiveProperty<int> MatchMakingCountdown => matchMakingCountdown;

    public IReadOnlyReactiveProperty<int> PlayersMatched => playersMatched;

    /// <summary>The number of humans in the lobby.</summary>
    public IReadOnlyReactiveProperty<int> PeopleMatched => peopleMatched;

    public IReadOnlyReactiveProperty<int> MaxPlayerCount => maxPlayerCount;

    /// <summary>Whether players who join during play still get a character.</summary>
    public ReactiveProperty<bool> AllowSpawningAfterStart { get; } = new(false);

    public void UpdateMatchMakingCountdown(int countdown) => matchMakingCountdown.Value = countdown;

    public void UpdatePlayersMatched(int value) => playersMatched.Value = value;

    public void UpdatePeopleMatched(int value) => peopleMatched.Value = value;

    public void UpdateMaxPlayer(int value) => maxPlayerCount.Value = value;

    /// <summary>
    /// Adds a seat that the hosting service has reserved. If the player's data can't be read, the seat is logged and ignored.
    /// </summary>
    public void Expect(PlayerSession session)
    {
        if (!string.IsNullOrEmpty(session.PlayerSessionId) && PlayerSessions.Any(known => known.PlayerSessionId == session.PlayerSessionId))
            World.Current.Log.Info($"[GameLift] Received duplicate player sessionId for id:{session.PlayerId}");
        else if (Read(session) is not { LoadOut: { } loadOut } read)
            return;
        else if (loadOut.SessionId.Length == 0)
            World.Current.Log.Warning($"[GameLift] Refused the seat of {session.PlayerId}: it has no session id to recognize the player by");
        else
            Seat(read);
    }

    /// <summary>
    /// Returns the session with its load-out parsed. If that is not possible, logs the reason and returns null.
    /// </summary>
    public static PlayerSession? Read(PlayerSession session)
    {
        if (string.IsNullOrEmpty(session.PlayerId) || string.IsNullOrEmpty(session.PlayerData))
        {
            World.Current.Log.Info($"[GameLift] Received null or empty player data for id:{session.PlayerId} data:{session.PlayerData?.Length ?? 0} characters");
            return null;
        }

        try
        {
            var loadOut = PlayerLoadOutData.Parser.ParseFrom(Convert.FromBase64String(session.PlayerData));
            loadOut.PlayerName = ShownName.Of(loadOut.PlayerName);
            return session with { LoadOut = loadOut };
        }
        catch (Exception error) when (error is FormatException or InvalidProtocolBufferException)
        {
            World.Current.Log.Warning($"[GameLift] The player data of {session.PlayerId} can't be read: {error.Message}");
            return null;
        }
    }

    /// <summary>
    /// Adds a session. Without a hosting service, sessions have no id, and a player who reconnects replaces the old one.
    /// </summary>
    public void Seat(PlayerSession session)
    {
        var known = string.IsNullOrEmpty(session.PlayerSessionId) ? PlayerSessions.FirstOrDefault(other => other.PlayerId == session.PlayerId) : null;
        if (known is null)
            PlayerSessions.Add(session);
        else
            PlayerSessions[PlayerSessions.IndexOf(known)] = session;

        World.Current.Log.Info($"[GameLift] Received player data for {session.PlayerId}");
    }

    public void Reset()
    {
        foreach (var player in ConnectedPlayers)
            player.Object.Destroy();

        ConnectedPlayers.Clear();
        PlayerSessions.Clear();
        UpdateMatchMakingCountdown(0);
        UpdatePlayersMatched(0);
        UpdatePeopleMatched(0);
        UpdateMaxPlayer(0);
    }
}
