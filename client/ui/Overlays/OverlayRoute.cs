namespace Borvane.Client.Ui;

/// <summary>Shows an overlay over a screen while some work goes on. The screen stays visible, but can't be used.</summary>
public sealed class OverlayRoute : PopUpRoute
{
    public override IObservable<Unit> RouteFrom(IRoute? outgoingRoute)
    {
        var (outgoing, incoming) = BeginTransition();
        return Observable.Defer(() =>
        {
            outgoingRoute?.DisableViewInteraction();
            return BuildIn(outgoing.And(incoming));
        });
    }

    public override IObservable<Unit> RouteOut()
    {
        var (outgoing, incoming) = BeginTransition();
        return BuildOut(this, outgoing.And(incoming));
    }
}
