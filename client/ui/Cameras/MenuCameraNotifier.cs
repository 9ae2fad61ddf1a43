namespace Borvane.Client.Ui;

/// <summary>Reports the blend progress of its object's camera to the menus, each frame.</summary>
public sealed class MenuCameraNotifier : Component
{
    private CameraBrain brain = null!;
    private MenuCameraModel model = null!;
    private VirtualCamera? arrived;
    private bool wasBlending;

    protected override void Created()
    {
        brain = Get<CameraBrain>() ?? throw new InvalidOperationException($"'{Object.Name}' needs a CameraBrain.");
        model = ServiceLocator.Resolve<MenuCameraModel>();
        model.ActiveCamera.Value = arrived = brain.Live;
    }

    protected override void Update()
    {
        var isThere = !brain.IsBlending && brain.Live is not null && brain.Live == model.ActiveCamera.Value;
        // A cut has no blend, but counts as an arrival too.
        var hasArrived = wasBlending || (isThere && brain.Live != arrived);

        model.IsBlending.Value = brain.IsBlending;
        model.BlendProgress.Value = brain.IsBlending ? (int)(brain.BlendWeight * 100) : hasArrived ? 100 : -1;
        wasBlending = brain.IsBlending;
        if (isThere)
            arrived = brain.Live;
    }
}
