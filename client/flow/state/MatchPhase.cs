using Borvane.Game.Core;

namespace Borvane.Client.Flow.State;

/// <summary>The client's state in a fight without a lobby, such as the training. It only depends on the match.</summary>
public sealed class MatchPhase : IClientStateMachine
{
    public IReadOnlyReactiveProperty<ClientState> State { get; } = Follow(ServiceLocator.Resolve<MatchSessionModel>());

    private static ReactiveProperty<ClientState> Follow(MatchSessionModel session) => new(session.MatchState.CombineLatest(session.ResultPosition, ToState));

    private static ClientState ToState(ServerMatchState state, int place) => state switch
    {
        ServerMatchState.Starting => ClientState.WaitingToStart,
        ServerMatchState.InGame or ServerMatchState.EndGame when place > 1 => ClientState.Spectating,
        ServerMatchState.InGame when place < 1 => ClientState.InGame,
        ServerMatchState.InGame or ServerMatchState.EndGame or ServerMatchState.Ended => ClientState.PostMatch,
        _ => ClientState.Start,
    };
}
