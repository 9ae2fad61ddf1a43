namespace Borvane.Client.Ui;

/// <summary>
/// Remembers the last selected control, and selects it again when the selection is lost, for example by a click on nothing.
/// </summary>
public sealed class SelectionService : Component
{
    private SceneObject? lastValid;
    private bool isReselectionEnabled;

    public SceneObject? SelectedObject => World.Selection.Selected;

    public SceneObject? LastValidSelectedObject => SelectedObject ?? lastValid;

    /// <summary>One switch for all views: the last call counts.</summary>
    public void EnableReselection() => isReselectionEnabled = true;

    public void DisableSelection() => isReselectionEnabled = false;

    protected override void Created()
    {
        if (ServiceLocator.Exists<SelectionService>())
        {
            Destroy();
            return;
        }

        ServiceLocator.Register(this);
        World.Updates.Listen(this, _ => Look());
        World.LateUpdates.Listen(this, _ => Reselect());
    }

    protected override void Destroyed() => ServiceLocator.Unregister(this);

    private void Look()
    {
        if (SelectedObject is { } selected)
            lastValid = selected;
    }

    private void Reselect()
    {
        if (isReselectionEnabled && SelectedObject is null && WidgetGroup.IsOpen(lastValid))
            World.Selection.Select(lastValid);
    }
}
