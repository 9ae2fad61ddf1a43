namespace Borvane.Game.Match;

/// <summary>One match, as the service that hosts the server knows it.</summary>
public sealed record GameSession
{
    /// <summary>The match's id.</summary>
    public string Name { get; init; } = "";

    public IReadOnlyList<GameProperty> GameProperties { get; init; } = [];
}

public sealed record GameProperty(string Key, string Value);
