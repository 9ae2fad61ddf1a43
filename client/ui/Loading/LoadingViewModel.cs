namespace Borvane.Client.Ui;

/// <summary>Opens the loading screen, follows the progress, and closes the screen.</summary>
public sealed class LoadingViewModel
{
    private readonly ITransition transition;
    private readonly ReactiveProperty<float> loadingProgress = new();
    private readonly SerialDisposable serialDisposable = new();

    public LoadingViewModel(ITransition transition, CompositeDisposable disposables)
    {
        this.transition = transition;
        var service = ServiceLocator.Resolve<LoadingService>();
        service.IsShowing.Value = false;
        disposables.Add(serialDisposable);
        ShowLoadingScreen(service).Subscribe().AddTo(disposables);
        service.HideLoading.Subscribe(() => HideLoadingScreen(service)).AddTo(disposables);
    }

    /// <summary>0 to 1.</summary>
    public IReadOnlyReactiveProperty<float> LoadingProgress => loadingProgress;

    public IObservable<Unit> ShowLoadingScreen(LoadingService loadingService) => Observable.Defer(() =>
    {
        serialDisposable.Disposable = loadingService.LoadingProgress?.Subscribe(this, progress => loadingProgress.Value = progress);
        return loadingService.IsShowing.Value
            ? Observable.Return(Unit.Default)
            : transition.TransitionIn(Force(loadingService)).Finally(() => loadingService.IsShowing.Value = true);
    });

    public IObservable<Unit> HideLoadingScreen(LoadingService loadingService) => Observable.Defer(() =>
    {
        serialDisposable.Disposable = null;
        loadingProgress.Value = 1;
        return loadingService.IsShowing.Value
            ? transition.TransitionOut(Force(loadingService)).Finally(() => loadingService.IsShowing.Value = false)
            : Observable.Return(Unit.Default);
    });

    private static IObservable<bool> Force(LoadingService service) => service.TriggerComplete ?? Observable.Return(false);
}

/// <summary>Makes the loading screen's view model, which lives as long as its scene.</summary>
public sealed class LoadingViewModelProvider : ReactiveViewModelProvider<LoadingViewModel>
{
    private LoadingViewModel? viewModel;

    public required ITransition Transition { get; init; }

    public override LoadingViewModel ViewModel => viewModel!;

    protected override void Created() => viewModel = new(Transition, Subscriptions);
}

/// <summary>Shows the progress as a bar and in percent.</summary>
public sealed class LoadingView : ReactiveView<LoadingViewModel>
{
    /// <summary>The least progress shown, so that it never looks as if nothing happened.</summary>
    private const float Least = 0.05f;

    public required Label PercentageLoading { get; init; }

    public required Bar Bar { get; init; }

    protected override void Created()
    {
        base.Created();
        WhenActivated((loading, group) => loading.LoadingProgress.Listen(this, group, progress =>
        {
            progress = MathF.Max(progress, Least);
            PercentageLoading.Text = $"{(int)(progress * 100)}%";
            Bar.Part = progress;
        }));
    }
}
