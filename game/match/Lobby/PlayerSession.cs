using Borvane.Protocol.Matchmaking;

namespace Borvane.Game.Match;

public enum PlayerSessionStatus
{
    NOT_SET = 0,
    RESERVED = 1,
    ACTIVE = 2,
    COMPLETED = 3,
    TIMEDOUT = 4,
}

/// <summary>A seat in this match that the backend has reserved for a player.</summary>
public sealed record PlayerSession
{
    public string? PlayerId { get; init; }

    public string? PlayerSessionId { get; init; }

    public string? GameSessionId { get; init; }

    public string? FleetId { get; init; }

    public string? IpAddress { get; init; }

    /// <summary>The player's load-out as the backend sends it: a Protobuf message in Base64.</summary>
    public string? PlayerData { get; init; }

    /// <summary>The parsed <see cref="PlayerData"/>. Never sent over the network.</summary>
    public PlayerLoadOutData? LoadOut { get; init; }

    public int Port { get; init; }

    public long CreationTime { get; init; }

    public long TerminationTime { get; init; }

    public PlayerSessionStatus Status { get; init; }

    public string? DnsName { get; init; }
}
