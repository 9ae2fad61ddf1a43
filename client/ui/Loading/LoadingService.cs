using Borvane.Game.Core;

namespace Borvane.Client.Ui;

/// <summary>
/// Covers a change of scenes with the loading screen. Show it, load the next scene beside it while reporting the progress, then
/// hide it. The loading screen replaces the former scenes, so none of them may own the subscription.
/// </summary>
public sealed class LoadingService
{
    public const string Scene = "Loading";

    private readonly StreamQueue travels = new();

    /// <summary>0 to 1, as reported by the caller.</summary>
    public IReadOnlyReactiveProperty<float>? LoadingProgress { get; private set; }

    /// <summary>True from the end of the opening transition to the end of the closing one.</summary>
    public ReactiveProperty<bool> IsShowing { get; } = new();

    /// <summary>Ends the running transition at once when it emits true.</summary>
    public IObservable<bool>? TriggerComplete { get; private set; }

    public AsyncReactiveCommand HideLoading { get; } = new();

    /// <summary>Emits a value once the loading screen is shown.</summary>
    public IObservable<Unit> ShowLoadingScreen(SceneLoadMode sceneMode, IReadOnlyReactiveProperty<float> progress, IObservable<bool>? forceComplete = null) =>
        Observable.Defer(() =>
        {
            TriggerComplete = forceComplete;
            LoadingProgress = progress;
            return IsShowing.Value
                ? Observable.Return(Unit.Default)
                : ServiceLocator.Resolve<ISceneService>()
                    .LoadScene(Scene, sceneMode, allowSceneActivation: true)
                    .LastAsync()
                    .Zip(IsShowing.FirstTrue(), (_, _) => Unit.Default);
        });

    /// <summary>Emits a value once the loading screen is hidden, or at once if it isn't shown.</summary>
    public IObservable<Unit> HideLoadingScreen(IObservable<bool>? forceComplete = null) => Observable.Defer(() =>
    {
        if (!IsShowing.Value)
            return Observable.Return(Unit.Default);

        TriggerComplete = forceComplete;
        var hiding = HideLoading.Execute();
        return IsShowing.FirstFalse()
            .SelectMany(_ => ServiceLocator.Resolve<ISceneService>().UnloadScene(Scene))
            .TakeLast(1)
            .Do(_ => hiding.Dispose())
            .AsUnit();
    });

    /// <summary>
    /// Replaces all scenes by another one. Calls run one after the other: a second one that begins during the first would leave
    /// both scenes loaded.
    /// </summary>
    /// <param name="prepare">Work to do after the former scenes are unloaded and before the new one is loaded.</param>
    public IObservable<Unit> Travel(string scene, Func<IObservable<Unit>>? prepare = null) => Observable.Defer(() => travels.Add(Go(scene, prepare)));

    private IObservable<Unit> Go(string scene, Func<IObservable<Unit>>? prepare) => Observable.Defer(() =>
    {
        var progress = new ReactiveProperty<float>(0);
        return ShowLoadingScreen(SceneLoadMode.Single, progress)
            .SelectMany(_ => prepare?.Invoke() ?? Observable.Return(Unit.Default))
            .SelectMany(_ => ServiceLocator.Resolve<ISceneService>()
                .LoadScene(scene, SceneLoadMode.Additive, allowSceneActivation: true)
                .Do(operation => progress.Value = operation.Progress)
                .LastAsync())
            // The new scene may load another one for its background in the next frame, as the matchmaking does.
            .DelayFrames(2)
            .SelectMany(_ => HideLoadingScreen());
    });
}
