using Borvane.Game.Core;

namespace Borvane.Game.Match;

/// <summary>The server and all clients load the map.</summary>
public sealed class LoadingMatchState(ServerMatchConfig matchConfig) : IServerMatchState
{
    private readonly string matchScene = matchConfig.MatchScene.SceneName;
    private readonly ISceneService sceneService = ServiceLocator.Resolve<ISceneService>();

    public ServerMatchState GetStateType() => ServerMatchState.Loading;

    public IObservable<ServerMatchState> OnEnter() => Observable
        .Defer(() => sceneService.LoadGlobalSceneObservable(matchScene, ReplaceScenes.Online))
        .SelectMany(_ => sceneService.WaitTillSceneIsActive(matchScene))
        .SelectMany(_ => InitializeMatchScene())
        .Select(_ => ServerMatchState.MatchFound);

    public static IObservable<Unit> InitializeMatchScene()
    {
        NetworkManager.Instance!.Pool.Initialize();
        return Observable.Return(Unit.Default);
    }
}
