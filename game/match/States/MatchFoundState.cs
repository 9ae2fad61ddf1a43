using Borvane.Game.Core;

namespace Borvane.Game.Match;

/// <summary>The map is loaded, and the clients show that a match was found.</summary>
public sealed class MatchFoundState(ServerMatchConfig serverConfig) : IServerMatchState
{
    private readonly ISceneService sceneService = ServiceLocator.Resolve<ISceneService>();

    public ServerMatchState GetStateType() => ServerMatchState.MatchFound;

    public IObservable<ServerMatchState> OnEnter() => World.Current.After(serverConfig.MatchFoundDuration)
        .SelectMany(_ => sceneService.UnloadScene(MatchScenes.MatchMaking))
        .Select(_ => ServerMatchState.Starting);
}
