using Borvane.Client.Ui;
using Borvane.Game.Core;
using Borvane.Game.Match;

namespace Borvane.Client.Flow.State;

/// <inheritdoc cref="IActionFactory"/>
public sealed class ActionFactory(IStateEvents stateEvents, ISceneService sceneService) : IActionFactory
{
    /// <summary>Seconds that the server of a host needs to end.</summary>
    private const double HostPause = 1;

    public IObservable<Unit> DoCleanUpMatch() => DoNavigateBackOnMatchFail().SelectMany(_ => DoDestroyWorld());

    public IObservable<Unit> DoNavigateBackOnMatchFail() => Travel(Lobby.LobbyScene.Name, FillMenuPool);

    public IObservable<Unit> DoRestartMatch() => Travel(MatchScenes.MatchMaking, () =>
    {
        if (PoolManager.HasInstance)
            PoolManager.Instance.CleanupPool();

        var pause = ServiceLocator.Resolve<PlayModeModel>().PlayMode == PlayMode.ClientServer ? HostPause : 0;
        return DoDestroyWorld()
            .SelectMany(_ => World.Current.After(pause))
            .Do(_ => stateEvents.StartMatchmaking())
            .AsUnit();
    });

    public IObservable<Unit> DoDestroyWorld() => ObservableUtility.FromAction(() =>
    {
        stateEvents.HasPlayerSpawned.Value = false;
        stateEvents.JoinAsSpectator.Value = false;
        stateEvents.NetworkState.Value = NetworkConnectionState.Disconnected;
        stateEvents.ServerMatchState.Value = ServerMatchState.None;
        stateEvents.HasLoggedInToMatch.Value = false;
        NetworkManager.Instance?.Client.Stop();
        EndedMatchState.CleanUp();
    });

    public IObservable<bool> DoReconnect() => Observable.Return(true);

    public IObservable<Unit> UnloadMatchMaking() => Observable.Defer(() => sceneService.UnloadScene(MatchScenes.MatchMaking)).LastAsync().AsUnit();

    private static IObservable<Unit> FillMenuPool()
    {
        if (!PoolManager.HasInstance)
            return Observable.Return(Unit.Default);

        PoolManager.Instance.CleanupPool();
        PoolManager.Instance.InstantiatePool(PoolConstants.MENU_POOL);
        return PoolManager.Instance.IsReady.FirstTrue().AsUnit();
    }

    private static IObservable<Unit> Travel(string scene, Func<IObservable<Unit>> prepare) =>
        Observable.Defer(() => ServiceLocator.Resolve<LoadingService>().Travel(scene, prepare));
}
