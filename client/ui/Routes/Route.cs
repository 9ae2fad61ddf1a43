namespace Borvane.Client.Ui;

/// <summary>A screen of a navigator: its view, and how it comes and goes. It begins hidden.</summary>
public abstract class Route : Component, IRoute
{
    private readonly ReactiveProperty<bool> isActivated = new();
    private ReactiveProperty<bool> outgoingForce = new();
    private ReactiveProperty<bool> incomingForce = new();

    public required ReactiveView View { get; init; }

    /// <summary>Without one it changes in a frame.</summary>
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

    /// <summary>A screen that can't be made usable is reported: it must not keep those that come after it.</summary>
    public void EnableViewInteraction() => Log.Guard(View.EnableInteraction, View);

    public void DisableViewInteraction() => View.DisableInteraction();

    public void AddDisposable(IDisposable disposable) => disposable.AddTo(this);

    protected override void Created()
    {
        DisableViewInteraction();
        DeactivateView();
    }

    /// <summary>The flags that cut short a new transition to this route: how the other one goes, and how this one comes.</summary>
    protected (IObservable<bool> Outgoing, IObservable<bool> Incoming) BeginTransition()
    {
        // New ones: an earlier transition that was cut short and still waits stays so.
        outgoingForce = new();
        incomingForce = new();
        return (outgoingForce, incomingForce);
    }

    /// <summary>Takes a screen away, whether or not it can show how.</summary>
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

    /// <summary>The other one goes, and this one comes while the last part of that, as large as the blend, still goes on.</summary>
    protected IObservable<Unit> Change(IRoute leaving, IObservable<bool> outgoingForce, float blend, IObservable<Unit> buildIn)
    {
        var delay = leaving.Transition.BuildOutDuration * (1 - blend);
        var turn = delay > 0
            ? World.After(delay).AsUnit().Merge(outgoingForce.WhereTrue().AsUnit()).Take(1)
            : Observable.Return(Unit.Default);
        return BuildOut(leaving, outgoingForce).Finally(HideCovered).CombineLatest(turn.SelectMany(_ => buildIn), static (_, _) => Unit.Default);

        // With a popup goes what stood below it.
        void HideCovered()
        {
            if (leaving is PopUpRoute { Covered: { } covered } && covered != this)
                covered.DeactivateView();
        }
    }
}
