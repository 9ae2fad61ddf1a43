namespace Borvane.Client.Ui;

/// <summary>Stands in for the previous screen where there was none.</summary>
public sealed class EmptyRoute : IRoute
{
    private readonly ReactiveProperty<bool> isActivated = new();

    public ITransition Transition { get; } = new EmptyTransition();

    public IReadOnlyReactiveProperty<bool> IsActivated => isActivated;

    public IObservable<Unit> RouteFrom(IRoute? outgoingRoute) => Observable.Return(Unit.Default);

    public IObservable<Unit> RouteOut() => Observable.Return(Unit.Default);

    public void ActivateView() => isActivated.Value = true;

    public void DeactivateView() => isActivated.Value = false;

    public void CompleteTransition()
    {
    }

    public void CompleteOutgoingTransition()
    {
    }

    public void CompleteIncomingTransition()
    {
    }

    public void EnableViewInteraction()
    {
    }

    public void DisableViewInteraction()
    {
    }

    public void AddDisposable(IDisposable disposable)
    {
    }
}

/// <summary>Shows and hides a screen in one frame, without an animation.</summary>
public sealed class EmptyTransition : ITransition
{
    public double BuildInDuration => 0;

    public double BuildOutDuration => 0;

    public IObservable<Unit> TransitionIn(IObservable<bool> forceComplete) => OneFrame;

    public IObservable<Unit> TransitionOut(IObservable<bool> forceComplete) => OneFrame;

    private static IObservable<Unit> OneFrame => Observable.Return(Unit.Default).DelayFrames();
}
