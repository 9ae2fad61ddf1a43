using Borvane.Game.Abilities;

namespace Borvane.Game.Core;

/// <summary>
/// Prepares the program in its first scene and then loads the main scene. Errors are shown, and the player can retry.
/// </summary>
public sealed class InitializationLoader : Component
{
    private const double ServerDelay = 1;
    private readonly SerialDisposable initializeDisposable = new();
    private readonly ReactiveProperty<string?> failure = new();

    public required AssetScene InitialClientScene { get; init; }

    public required AssetScene InitialServerScene { get; init; }

    /// <summary>The pool manager's template.</summary>
    public AssetObjectReference? PoolManagerReference { get; init; }

    /// <summary>The progress, 0 to 1, of the downloads that the main scene needs.</summary>
    public ReactiveProperty<float> DownloadProgress { get; } = new(0);

    public ReactiveProperty<long> DownloadedBytes { get; } = new(0);

    public ReactiveProperty<long> TotalBytes { get; } = new(0);

    /// <summary>Set by the splash screen when it has ended.</summary>
    public ReactiveProperty<bool> ClientSplashScreenCompleted { get; } = new(false);

    /// <summary>The error that stopped the program's start; null if there is none.</summary>
    public IReadOnlyReactiveProperty<string?> Failure => failure;

    public void Retry() => Begin();

    protected override void Started() => Begin();

    protected override void Destroyed() => initializeDisposable.Dispose();

    private static IObservable<Unit> InitializeServer(bool wasThere) => (wasThere ? Observable.Return(Unit.Default) : LoadRegistry())
        .SelectMany(_ => World.Current.After(ServerDelay))
        .AsUnit();

    private static IObservable<Unit> LoadRegistry() => Observable.Defer(() => NetworkedScriptableObjects.TryLoadAsset().AsStream());

    private static IObservable<Unit> FillMenuPool() => Observable.Defer(() =>
    {
        if (!PoolManager.HasInstance)
            return Observable.Return(Unit.Default);

        PoolManager.Instance.InstantiatePool(PoolConstants.MENU_POOL);
        return PoolManager.Instance.IsReady.FirstTrue().AsUnit();
    });

    private void Begin()
    {
        failure.Value = null;
        var sceneService = ServiceLocator.Resolve<ISceneService>();
        var isServer = ServiceLocator.Resolve<PlayModeModel>().PlayMode == PlayMode.ServerOnly;
        var scene = (isServer ? InitialServerScene : InitialClientScene).SceneName;
        var wasThere = sceneService.WasLoaded(scene);
        initializeDisposable.Disposable = (isServer ? InitializeServer(wasThere) : InitializeClient(wasThere))
            .SelectMany(_ => sceneService.LoadScene(scene, SceneLoadMode.Single, allowSceneActivation: true))
            .Subscribe(_ => { }, Fail);
    }

    /// <summary>If the main scene was loaded before, everything is prepared already and the splash screen was shown.</summary>
    private IObservable<Unit> InitializeClient(bool wasThere)
    {
        var prepared = wasThere
            ? MakePoolManager()
            : ClientSplashScreenCompleted.FirstTrue().Zip(Download(), LoadRegistry(), MakePoolManager(), (_, _, _, _) => Unit.Default);
        return prepared.SelectMany(_ => FillMenuPool());
    }

    /// <summary>Completes at once, as all content is on this machine and was read before the world was created.</summary>
    private IObservable<Unit> Download() => Observable.Defer(() =>
    {
        DownloadedBytes.Value = TotalBytes.Value = World.Options.Content.Bytes;
        DownloadProgress.Value = 1;
        return Observable.Return(Unit.Default);
    });

    /// <summary>Creates the pool manager, or empties its pools if it exists.</summary>
    private IObservable<Unit> MakePoolManager() => Observable.Defer(() =>
    {
        if (!PoolManager.HasInstance)
            return PoolManagerReference?.InstantiateObservable().AsUnit() ?? Observable.Return(Unit.Default);

        PoolManager.Instance.CleanupPool();
        return Observable.Return(Unit.Default);
    });

    private void Fail(Exception error)
    {
        Log.Exception(error, this);
        failure.Value = error.Message;
    }
}
