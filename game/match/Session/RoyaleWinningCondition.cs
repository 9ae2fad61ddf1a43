using Borvane.Game.Core;

namespace Borvane.Game.Match;

/// <summary>Ends the match on the server when at most one player is alive.</summary>
public sealed class RoyaleWinningCondition : Component
{
    private readonly MatchSessionModel session = ServiceLocator.Resolve<MatchSessionModel>();
    private MatchStateMachine? matchStateMachine;

    protected override void Started()
    {
        // Only match servers have a state machine.
        if (!ServiceLocator.TryResolve(out matchStateMachine))
            Object.IsActive = false;
    }

    protected override void Update()
    {
        if (matchStateMachine?.CurrentMatchState.Value != ServerMatchState.InGame)
            return;

        Character.PlayerEntity? winner = null;
        foreach (var player in session.PlayersInMatch)
        {
            if (!player.IsAlive.Value)
                continue;

            if (winner is not null)
                return;

            winner = player;
        }

        winner?.SetVictory();
        ServiceLocator.Resolve<MatchStateEvents>().EndMatchEvent.OnNext(Unit.Default);
    }
}
