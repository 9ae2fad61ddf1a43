using Borvane.Client.Flow.State;
using Borvane.Game.Core;

namespace Borvane.Client.Match.Hud;

/// <summary>Where the player is, also in a world that nobody leads through its states.</summary>
internal static class MatchPhase
{
    private static readonly WorldLocal<IReadOnlyReactiveProperty<ClientState>> Read = new(() =>
    {
        var session = ServiceLocator.Resolve<MatchSessionModel>();
        return new ReactiveProperty<ClientState>(session.MatchState.CombineLatest(session.ResultPosition, ToState));
    });

    public static IReadOnlyReactiveProperty<ClientState> State =>
        ServiceLocator.TryResolve<IClientStateMachine>(out var machine) ? machine.State : Read.Value;

    private static ClientState ToState(ServerMatchState state, int place) => state switch
    {
        ServerMatchState.Starting => ClientState.WaitingToStart,
        ServerMatchState.InGame or ServerMatchState.EndGame when place > 1 => ClientState.Spectating,
        ServerMatchState.InGame when place < 1 => ClientState.InGame,
        ServerMatchState.InGame or ServerMatchState.EndGame or ServerMatchState.Ended => ClientState.PostMatch,
        _ => ClientState.Start,
    };
}
