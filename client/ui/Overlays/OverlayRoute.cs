namespace Borvane.Client.Ui;

/// <summary>Lies over a screen while some work goes on. What is below stays shown, and it comes and goes as a whole.</summary>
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
