using Borvane.Game.Core;

namespace Borvane.Game.Match;

/// <summary>Knows on the server where the match stands.</summary>
public sealed class MatchStateMachine
{
    private readonly ReactiveProperty<ServerMatchState> currentMatchState = new(ServerMatchState.None);

    public IReadOnlyReactiveProperty<ServerMatchState> CurrentMatchState => currentMatchState;

    public void Enter(ServerMatchState state) => currentMatchState.Value = state;
}
