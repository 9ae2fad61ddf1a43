using Borvane.Game.Core;

namespace Borvane.Game.Match;

/// <summary>Skips lobby, countdown and end: play begins as soon as the player's own character has spawned.</summary>
public sealed class InitializeGym : Component
{
    protected override void Created()
    {
        NetworkManager.Instance!.Pool.Initialize();
        var session = ServiceLocator.Resolve<MatchSessionModel>();
        session.MatchState.Value = ServerMatchState.Starting;
        ServiceLocator.Resolve<MatchMakingModel>().AllowSpawningAfterStart.Value = true;
        ServiceLocator.Resolve<IStateEvents>().HasPlayerSpawned.FirstTrue().Listen(this, _ => session.MatchState.Value = ServerMatchState.InGame);
        if (ServiceLocator.TryResolve<ServerAnalyticService>(out var analytics))
            analytics.StartMatch();
    }

    protected override void Destroyed() => MixedServiceBootStrap.Reset();
}
