namespace Borvane.Game.Core;

/// <inheritdoc cref="ISceneService"/>
public sealed class SceneService : ISceneService
{
    private readonly List<ISceneOperation> loadedOperations = [];
    private readonly HashSet<string> loadedScenes = [];
    private ISceneOperation? currentOperation;

    public bool IsDone => loadedOperations.TrueForAll(operation => operation.IsDone);

    public float PercentCompleted => currentOperation?.PercentComplete ?? 1;

    /// <summary>Loads a scene on the server and all clients.</summary>
    public static void LoadGlobalScene(string globalScene, ReplaceScenes replaceOption) =>
        NetworkManager.Instance!.Scenes.LoadForAll(globalScene, replaceOption);

    public static void LoadConnectionScene(string connectionScene, Connection[] connections) =>
        NetworkManager.Instance!.Scenes.LoadFor(connections, connectionScene);

    public IObservable<ISceneOperation> LoadScene(string sceneName, SceneLoadMode mode, bool allowSceneActivation)
    {
        loadedScenes.Add(sceneName);
        if (World.Current.Scenes.IsLoaded(sceneName))
            return Observable.Return(new Operation(sceneName));

        loadedOperations.RemoveAll(operation => !operation.IsValid);
        return AssetUtility.LoadSceneObservable(sceneName, mode, allowSceneActivation)
            .Select((operation, reports) => reports == 0 ? Keep(operation) : operation);
    }

    public IObservable<ISceneOperation> UnloadScene(string sceneName) => Observable.Defer(() =>
    {
        loadedOperations.RemoveAll(operation => !operation.IsValid);
        if (loadedOperations.Find(operation => operation.SceneName == sceneName) is { } loaded)
        {
            loadedOperations.Remove(loaded);
            return loaded.Unload().Do(operation => currentOperation = operation);
        }

        return World.Current.Scenes.IsLoaded(sceneName)
            ? World.Current.Scenes.Unload(sceneName).AsObservableWithProgressUpdates(sceneName)
            : Observable.Return(new Operation(sceneName));
    });

    public IObservable<Unit> LoadGlobalSceneObservable(string globalScene, ReplaceScenes replaceOption) =>
        World.Current.Scenes.IsLoaded(globalScene)
            ? Observable.Return(Unit.Default)
            : Ends(() => LoadGlobalScene(globalScene, replaceOption), globalScene.Contains);

    public IObservable<Unit> LoadConnectionSceneObservable(string connectionScene, Connection[] connection) =>
        Ends(() => LoadConnectionScene(connectionScene, connection), connectionScene.Equals);

    public IObservable<Unit> WaitTillSceneIsActive(string sceneName) => World.Current.Updates
        .Where(_ => World.Current.Scenes.Active.Name.Contains(sceneName))
        .Take(1)
        .AsUnit();

    public bool WasLoaded(string sceneName) => loadedScenes.Contains(sceneName);

    /// <summary>Starts to load a scene over the network, and emits a value when the first load that includes it has ended.</summary>
    private static IObservable<Unit> Ends(Action load, Func<string, bool> isIt) => ObservableUtility
        .FromEventAction<IReadOnlyList<string>>(
            handler => NetworkManager.Instance!.Scenes.LoadEnded += handler,
            handler =>
            {
                if (NetworkManager.Instance is { } network)
                    network.Scenes.LoadEnded -= handler;
            },
            load)
        .Where(names => names.Any(isIt))
        .Take(1)
        .AsUnit();

    private ISceneOperation Keep(ISceneOperation operation)
    {
        loadedOperations.Add(operation);
        return currentOperation = operation;
    }
}
