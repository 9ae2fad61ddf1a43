using Borvane.Game.Core;

namespace Borvane.Game.Match;

/// <summary>The match stands, and everybody hears of it.</summary>
public sealed class MatchFoundState(ServerMatchConfig serverConfig) : IServerMatchState
{
    private readonly ISceneService sceneService = ServiceLocator.Resolve<ISceneService>();

    public ServerMatchState GetStateType() => ServerMatchState.MatchFound;

    public IObservable<ServerMatchState> OnEnter() => World.Current.After(serverConfig.MatchFoundDuration)
        .SelectMany(_ => sceneService.UnloadScene(MatchScenes.MatchMaking))
        .Select(_ => ServerMatchState.Starting);
}
