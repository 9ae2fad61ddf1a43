namespace Borvane.Client.Ui;

/// <summary>A screen with a camera of its own: it comes in once the camera is nearly there.</summary>
public sealed class VirtualCameraRoute : Route
{
    public VirtualCamera? VirtualCamera { get; init; }

    /// <summary>How much of the camera's way must be done.</summary>
    public int CameraBlendPercentage { get; init; } = 80;

    /// <inheritdoc cref="PanelRoute.Blend"/>
    public float TransitionBlend { get; init; }

    public override IObservable<Unit> RouteFrom(IRoute? outgoingRoute)
    {
        var (outgoing, incoming) = BeginTransition();
        return Change(outgoingRoute ?? new EmptyRoute(), outgoing, TransitionBlend, Observable.Defer(Arrive).SelectMany(_ => BuildIn(incoming)));
    }

    /// <summary>Turns the menus' camera to this screen; false when it looks there already.</summary>
    public bool NavigateToVirtualCamera()
    {
        if (VirtualCamera is null)
        {
            Log.Warning($"Camera is missing for navigation in {Object.Name}", this);
            return false;
        }

        return ServiceLocator.Resolve<MenuCameraModel>().TurnTo(VirtualCamera);
    }

    private IObservable<Unit> Arrive() => NavigateToVirtualCamera()
        ? ServiceLocator.Resolve<MenuCameraModel>().BlendProgress.Where(progress => progress >= CameraBlendPercentage).Take(1).AsUnit()
        : Observable.Return(Unit.Default);
}
