namespace Borvane.Game.Match;

/// <summary>The lobby of the next match: on the server who is expected.</summary>
public sealed class MatchMakingModel
{
    public ReactiveCollection<PlayerSession> PlayerSessions { get; } = new();

    public void Reset() => PlayerSessions.Clear();
}
