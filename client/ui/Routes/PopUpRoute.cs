namespace Borvane.Client.Ui;

/// <summary>
/// A screen over the previous one, which stays visible but can't be used. Of several popups only the topmost is visible.
/// </summary>
public class PopUpRoute : Route
{
    /// <summary>The screen that is still seen below it.</summary>
    internal IRoute? Covered { get; private set; }

    public override IObservable<Unit> RouteFrom(IRoute? outgoingRoute)
    {
        var (_, incoming) = BeginTransition();
        return Observable.Defer(() =>
        {
            Covered = outgoingRoute;
            outgoingRoute?.DisableViewInteraction();
            if (outgoingRoute is PopUpRoute popup)
            {
                Covered = popup.Covered;
                popup.DeactivateView();
            }

            return BuildIn(incoming);
        });
    }
}
