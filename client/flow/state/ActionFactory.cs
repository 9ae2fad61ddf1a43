using Borvane.Client.Ui;
using Borvane.Game.Core;
using Borvane.Game.Match;

namespace Borvane.Client.Flow.State;

/// <inheritdoc cref="IActionFactory"/>
public sealed class ActionFactory(IStateEvents stateEvents, ISceneService sceneService) : IActionFactory
{
    /// <summary>A host's own server needs a moment to end.</summary>
    private const double HostPause = 1;

    public IObservable<Unit> DoCleanUpMatch() => DoNavigateBackOnMatchFail().SelectMany(_ => DoDestroyWorld());

    public IObservable<Unit> DoNavigateBackOnMatchFail() => Travel(LobbyScene, FillMenuPool);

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

    private static string LobbyScene => Lobby.LobbyScene.Name;

    private static IObservable<Unit> FillMenuPool()
    {
        if (!PoolManager.HasInstance)
            return Observable.Return(Unit.Default);

        PoolManager.Instance.CleanupPool();
        PoolManager.Instance.InstantiatePool(PoolConstants.MENU_POOL);
        return PoolManager.Instance.IsReady.FirstTrue().AsUnit();
    }

    /// <summary>Goes to another scene behind the loading screen, which takes the place of all that was there.</summary>
    /// <param name="prepare">What has to be done between the two.</param>
    private IObservable<Unit> Travel(string scene, Func<IObservable<Unit>> prepare) => Observable.Defer(() =>
    {
        var loading = ServiceLocator.Resolve<LoadingService>();
        var progress = new ReactiveProperty<float>(0);
        return loading.ShowLoadingScreen(SceneLoadMode.Single, progress)
            .SelectMany(_ => prepare())
            .SelectMany(_ => sceneService.LoadScene(scene, SceneLoadMode.Additive, allowSceneActivation: true)
                .Do(report => progress.Value = report.Progress)
                .LastAsync())
            .SelectMany(_ => loading.HideLoadingScreen());
    });
}
