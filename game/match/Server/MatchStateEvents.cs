using System.Reactive.Subjects;

namespace Borvane.Game.Match;

/// <summary>Through it anybody on the server ends the match that is being played; at any other time nobody hears it.</summary>
public sealed class MatchStateEvents
{
    public Subject<Unit> EndMatchEvent { get; } = new();
}
