namespace Borvane.Client.Ui;

/// <summary>A screen with its own camera. The screen appears once the camera has nearly arrived.</summary>
public sealed class VirtualCameraRoute : Route
{
    public VirtualCamera? VirtualCamera { get; init; }

    /// <summary>The blend progress, in percent, at which the screen appears.</summary>
    public int CameraBlendPercentage { get; init; } = 80;

    /// <inheritdoc cref="PanelRoute.Blend"/>
    public float TransitionBlend { get; init; }

    public override IObservable<Unit> RouteFrom(IRoute? outgoingRoute)
    {
        var (outgoing, incoming) = BeginTransition();
        return Change(outgoingRoute ?? new EmptyRoute(), outgoing, TransitionBlend, Observable.Defer(Arrive).SelectMany(_ => BuildIn(incoming)));
    }

    /// <summary>
    /// Switches the menus to this screen's camera. Returns false when they use it already, or when there is none.
    /// </summary>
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
