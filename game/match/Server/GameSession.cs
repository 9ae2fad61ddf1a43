namespace Borvane.Game.Match;

/// <summary>A match, as the hosting service describes it.</summary>
public sealed record GameSession
{
    public string GameSessionId { get; init; } = "";

    /// <summary>The match's id.</summary>
    public string Name { get; init; } = "";

    public string FleetId { get; init; } = "";

    public int MaximumPlayerSessionCount { get; init; }

    public int Port { get; init; }

    public string IpAddress { get; init; } = "";

    public string GameSessionData { get; init; } = "";

    public string MatchmakerData { get; init; } = "";

    public IReadOnlyList<GameProperty> GameProperties { get; init; } = [];

    public string DnsName { get; init; } = "";
}

public sealed record GameProperty(string Key, string Value);
