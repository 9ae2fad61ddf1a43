namespace Borvane.Client.Ui;

/// <summary>A screen that replaces the previous one, and stays visible below popups.</summary>
public sealed class PanelRoute : Route
{
    /// <summary>
    /// How much the two animations overlap: at 0 this screen comes after the previous one has gone, at 1 both run at once.
    /// </summary>
    public float Blend { get; init; }

    /// <summary>Whether it plays its opening animation again when a popup above it closes.</summary>
    public bool PlayBuildInFromPopupRoute { get; init; }

    public override IObservable<Unit> RouteFrom(IRoute? outgoingRoute)
    {
        var (outgoing, incoming) = BeginTransition();
        var leaving = outgoingRoute ?? new EmptyRoute();
        var change = Change(leaving, outgoing, Blend, BuildIn(incoming));
        if (PlayBuildInFromPopupRoute || leaving is not PopUpRoute)
            return change;

        return Observable.Defer(() => IsActivated.Value
            ? BuildOut(leaving, outgoing).Finally(EnableViewInteraction)
            : change);
    }
}
