using Borvane.Game.Core;

namespace Borvane.Client.Ui;

/// <summary>
/// Covers a change of scenes. Show it, load the next scene beside it while its progress is told, then hide it. It replaces the
/// scenes before it, so none of them may own the subscription.
/// </summary>
public sealed class LoadingService
{
    public const string Scene = "Loading";

    private readonly StreamQueue travels = new();

    /// <summary>0 to 1, as whoever loads tells it.</summary>
    public IReadOnlyReactiveProperty<float>? LoadingProgress { get; private set; }

    /// <summary>From when it has come in until it has gone.</summary>
    public ReactiveProperty<bool> IsShowing { get; } = new();

    /// <summary>Cuts short how it comes and goes.</summary>
    public IObservable<bool>? TriggerComplete { get; private set; }

    public AsyncReactiveCommand HideLoading { get; } = new();

    /// <summary>Gives a value once the loading screen is there.</summary>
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

    /// <summary>Gives a value once the loading screen has gone. Before it is there this does nothing.</summary>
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
    /// Goes to another scene, which takes the place of all that was there. Whoever turns round on the way arrives first: else he
    /// would be in two scenes at once.
    /// </summary>
    /// <param name="prepare">What has to be done between the two.</param>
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
            .SelectMany(_ => HideLoadingScreen());
    });
}
