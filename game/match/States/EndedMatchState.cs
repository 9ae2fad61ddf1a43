using Borvane.Game.Core;

namespace Borvane.Game.Match;

/// <summary>The match is torn down, and the server starts again.</summary>
public sealed class EndedMatchState(ServerMatchConfig matchConfig) : IServerMatchState
{
    private readonly ISceneService sceneService = ServiceLocator.Resolve<ISceneService>();

    /// <summary>Destroys everything that belongs to a networked match.</summary>
    public static void CleanUp()
    {
        NetworkManager.Instance?.Server.Stop();
        MixedServiceBootStrap.Reset();
        if (ServerMatchStateBehaviour.HasInstance)
            ServerMatchStateBehaviour.Instance.Object.Destroy();

        NetworkManager.Instance?.Object.Destroy();
        ServiceLocator.Resolve<ServerSdkManager>().TerminateSession();
    }

    public ServerMatchState GetStateType() => ServerMatchState.Ended;

    public IObservable<ServerMatchState> OnEnter()
    {
        var session = ServiceLocator.Resolve<MatchSessionModel>();
        session.ConnectionAllowed.Value = true;
        ReportMatch(session.MatchGuid.Value);
        return ReturnToInitialization().Select(_ => ServerMatchState.WaitingForPlayers);
    }

    public IObservable<Unit> ReturnToInitialization() => Observable
        .Defer(() => sceneService.LoadScene(matchConfig.EmptyScene.SceneName, SceneLoadMode.Single, allowSceneActivation: true))
        .TakeLast(1)
        .SelectMany(_ => sceneService.LoadGlobalSceneObservable(Path.GetFileNameWithoutExtension(matchConfig.InitializationScene.ScenePath), ReplaceScenes.All))
        .Do(_ => CleanUp());

    /// <summary>Reports that the players are free again and, if the match has begun, its result.</summary>
    private static void ReportMatch(string? match)
    {
        if (ServiceLocator.TryResolve<ServerAnalyticService>(out var analytics)
            && analytics.EndMatch() is { MatchStartTime: not null } summary
            && ServiceLocator.TryResolve<IServerMatchResultService>(out var results))
            results.SendMatchResult(summary);

        if (ServiceLocator.TryResolve<IMatchmakingAdminApiService>(out var matchmaking))
            matchmaking.ReportMatchEnd(match);
    }
}
