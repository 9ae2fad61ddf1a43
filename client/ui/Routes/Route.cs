namespace Borvane.Client.Ui;

/// <summary>A screen of a navigator: its view and its transition. It is hidden at first.</summary>
public abstract class Route : Component, IRoute
{
    private readonly ReactiveProperty<bool> isActivated = new();
    private ReactiveProperty<bool> outgoingForce = new();
    private ReactiveProperty<bool> incomingForce = new();

    public required ReactiveView View { get; init; }

    /// <summary>Without one, the screen appears and disappears in one frame.</summary>
    public ITransition Transition { get; init; } = new EmptyTransition();

    public IReadOnlyReactiveProperty<bool> IsActivated => isActivated;

    public abstract IObservable<Unit> RouteFrom(IRoute? outgoingRoute);

    public virtual IObservable<Unit> RouteOut()
    {
        outgoingForce = new();
        return BuildOut(this, outgoingForce);
    }

    public void CompleteTransition()
    {
        CompleteOutgoingTransition();
        CompleteIncomingTransition();
    }

    public void CompleteOutgoingTransition() => outgoingForce.Value = true;

    public void CompleteIncomingTransition() => incomingForce.Value = true;

    public void ActivateView()
    {
        View.ActivateView();
        isActivated.Value = true;
    }

    public void DeactivateView()
    {
        if (View.IsDestroyed)
            return;

        View.DeactivateView();
        isActivated.Value = false;
    }

    /// <summary>Logs an error instead of throwing it, so that it can't block the transitions that follow.</summary>
    public void EnableViewInteraction() => Log.Guard(View.EnableInteraction, View);

    public void DisableViewInteraction() => View.DisableInteraction();

    public void AddDisposable(IDisposable disposable) => disposable.AddTo(this);

    protected override void Created()
    {
        DisableViewInteraction();
        DeactivateView();
    }

    /// <summary>
    /// Begins a transition to this route. The flags that it returns end the previous screen's part and this one's early.
    /// </summary>
    protected (IObservable<bool> Outgoing, IObservable<bool> Incoming) BeginTransition()
    {
        // New flags: an earlier transition that waits and has to end early keeps its own.
        outgoingForce = new();
        incomingForce = new();
        return (outgoingForce, incomingForce);
    }

    /// <summary>Hides a screen, even if its animation fails.</summary>
    protected IObservable<Unit> BuildOut(IRoute route, IObservable<bool> force) => Observable
        .Defer(() =>
        {
            route.DisableViewInteraction();
            return route.Transition.TransitionOut(force);
        })
        .Catch((Exception error) =>
        {
            Log.Exception(error, route);
            return Observable.Return(Unit.Default);
        })
        .Finally(route.DeactivateView);

    protected IObservable<Unit> BuildIn(IObservable<bool> force) => Observable
        .Defer(() =>
        {
            DisableViewInteraction();
            ActivateView();
            return Transition.TransitionIn(force);
        })
        .Finally(EnableViewInteraction);

    /// <summary>
    /// Hides the leaving screen and shows this one. The two animations overlap by the blend, a fraction of the first one.
    /// </summary>
    protected IObservable<Unit> Change(IRoute leaving, IObservable<bool> outgoingForce, float blend, IObservable<Unit> buildIn)
    {
        var delay = leaving.Transition.BuildOutDuration * (1 - blend);
        var turn = delay > 0
            ? World.After(delay).AsUnit().Merge(outgoingForce.WhereTrue().AsUnit()).Take(1)
            : Observable.Return(Unit.Default);
        return BuildOut(leaving, outgoingForce).Finally(HideCovered).CombineLatest(turn.SelectMany(_ => buildIn), static (_, _) => Unit.Default);

        // The screen below a popup is hidden together with it.
        void HideCovered()
        {
            if (leaving is PopUpRoute { Covered: { } covered } && covered != this)
                covered.DeactivateView();
        }
    }
}
