using Borvane.Game.Core;

namespace Borvane.Game.Match;

/// <summary>Ends the match when no human plays or watches any more. Works on match servers only.</summary>
public sealed class EarlyMatchEndCondition : Component
{
    private readonly SerialDisposable ending = new();
    private readonly MatchSessionModel session = ServiceLocator.Resolve<MatchSessionModel>();
    private MatchStateMachine matchStateMachine = null!;
    private bool isPending;

    public required ServerMatchConfig ServerMatchConfig { get; init; }

    protected override void Started()
    {
        if (ServiceLocator.Resolve<PlayModeModel>().PlayMode != PlayMode.ServerOnly || !ServiceLocator.TryResolve<MatchStateMachine>(out var machine))
            return;

        matchStateMachine = machine;
        World.Every(ServerMatchConfig.CheckFrequency).Listen(this, _ => Check());
    }

    protected override void Destroyed() => ending.Dispose();

    private int CountHumans() => session.SpectatorsInMatch.Count + session.PlayersInMatch.Count(player => player.IsHumanPlayer && player.IsAlive.Value);

    private void Check()
    {
        if (matchStateMachine.CurrentMatchState.Value != ServerMatchState.InGame)
            return;

        var humans = CountHumans();
        if (humans > 0 && isPending)
        {
            Log.Info("Human players detected, cancelling early match end");
            ending.Disposable = null;
        }
        else if (humans == 0 && !isPending)
        {
            Log.Info($"No human players detected, ending match early in {ServerMatchConfig.MatchServerTimeout}s");
            ending.Disposable = World.After(ServerMatchConfig.MatchServerTimeout).Subscribe(this, _ => End());
        }

        isPending = humans == 0;
    }

    private void End()
    {
        if (CountHumans() > 0)
            return;

        Log.Info("Ending match early due to no human players");
        ServiceLocator.Resolve<MatchStateEvents>().EndMatchEvent.OnNext(Unit.Default);
    }
}
