using System.Reactive.Subjects;
using Borvane.Game.Core;

namespace Borvane.Game.Match;

/// <summary>A state of the server's match.</summary>
public interface IServerMatchState : IState<ServerMatchState>;

/// <summary>Lets other components end a match.</summary>
public sealed class MatchStateEvents
{
    /// <summary>Ignored unless the match is being played.</summary>
    public Subject<Unit> EndMatchEvent { get; } = new();
}

/// <summary>Takes the server through the states of a match, and on to the next match.</summary>
public sealed class MatchStateMachine(MatchStateFactory factory)
{
    private readonly StateMachine<ServerMatchState> machine = new(ServerMatchState.None, factory.Make);

    public IReadOnlyReactiveProperty<ServerMatchState> CurrentMatchState => machine.State;

    public event Action<Exception>? Failed
    {
        add => machine.Failed += value;
        remove => machine.Failed -= value;
    }

    public IDisposable Start(IServerMatchState startingState) =>
        machine.Start(startingState, "<color=orange>[ServerState] Transitioning from {0} to {1}</color>");
}
