namespace Borvane.Client.Ui;

/// <summary>A screen that takes the place of the one before, and stays shown below popups.</summary>
public sealed class PanelRoute : Route
{
    /// <summary>How far it comes in while the other still goes: 0 one after the other, 1 both at once.</summary>
    public float Blend { get; init; }

    /// <summary>Whether it comes in anew when a popup above it closes.</summary>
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
