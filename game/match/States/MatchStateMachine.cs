using System.Reactive.Subjects;
using Borvane.Game.Core;

namespace Borvane.Game.Match;

/// <summary>A state of the server's match.</summary>
public interface IServerMatchState : IState<ServerMatchState>;

/// <summary>Through which other components end a match.</summary>
public sealed class MatchStateEvents
{
    /// <summary>Heard only while the match is played.</summary>
    public Subject<Unit> EndMatchEvent { get; } = new();
}

/// <summary>Leads the server from one match to the next.</summary>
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
