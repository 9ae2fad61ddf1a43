namespace Borvane.Client.Ui;

/// <summary>A screen over the one before, which stays there but can't be used. Of several popups only the topmost is seen.</summary>
public class PopUpRoute : Route
{
    public override IObservable<Unit> RouteFrom(IRoute? outgoingRoute)
    {
        var (_, incoming) = BeginTransition();
        return Observable.Defer(() =>
        {
            outgoingRoute?.DisableViewInteraction();
            if (outgoingRoute is PopUpRoute)
                outgoingRoute.DeactivateView();

            return BuildIn(incoming);
        });
    }
}
