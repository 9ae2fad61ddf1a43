namespace Borvane.Game.Match;

/// <summary>A seat in this match that the backend gave to a player.</summary>
public sealed record PlayerSession
{
    public string? PlayerId { get; init; }
}
