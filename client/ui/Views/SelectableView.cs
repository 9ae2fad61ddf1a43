namespace Borvane.Client.Ui;

/// <summary>
/// Selects one of its controls for keys and gamepad whenever the view becomes usable: the last selected one, if that still
/// exists.
/// </summary>
public abstract class DynamicSelectableView<T> : ReactiveView<T>
    where T : class
{
    private SceneObject? lastSelectable;

    /// <summary>Whether to select the default control every time.</summary>
    public bool RestoreToDefaultSelectable { get; set; }

    protected abstract SceneObject? DefaultSelectable { get; }

    /// <summary>
    /// The last selected control, unless it can't be used now, as when its screen is below this one. Then it is the default one.
    /// </summary>
    protected virtual SceneObject? InitialSelectable =>
        !RestoreToDefaultSelectable && WidgetGroup.IsOpen(lastSelectable) ? lastSelectable : DefaultSelectable;

    private bool IsCovered => World.Selection.Selected is { IsActiveInHierarchy: true } selected && OrderOf(selected) > OrderOf(Object);

    protected override void Created()
    {
        base.Created();
        WhenInteractable(group =>
        {
            group.Add(Disposable.Create(Remember));
            SetSelectedObject();

            // A layer that closes above this screen may restore no selection, or one on a screen below this one.
            var wasCovered = IsCovered;
            World.LateUpdates.Listen(this, group, _ =>
            {
                if (wasCovered && !IsCovered && !WidgetGroup.IsOpen(World.Selection.Selected))
                    SetSelectedObject();

                wasCovered = IsCovered;

                // A list on a screen below may have been filled only now, and have selected one of its entries.
                if (World.Selection.Selected is { IsActiveInHierarchy: true } selected && OrderOf(selected) < OrderOf(Object))
                    SetSelectedObject(DefaultSelectable);
            });
        });
    }

    protected void SetSelectedObject() => SetSelectedObject(InitialSelectable);

    /// <summary>Selects another object, or nothing. Does nothing while the selection is in a layer above this screen.</summary>
    protected void SetSelectedObject(SceneObject? select)
    {
        Remember();
        if (!IsCovered)
            World.Selection.Select(select);
    }

    private static int OrderOf(SceneObject place) => place.GetInParents<ScreenRoot>()?.Order ?? 0;

    private void Remember()
    {
        if (ServiceLocator.TryResolve<SelectionService>(out var selection))
            lastSelectable = selection.LastValidSelectedObject;
    }
}

/// <summary>A selectable view whose default control is given.</summary>
public abstract class StaticSelectableView<T> : DynamicSelectableView<T>
    where T : class
{
    public required Control DefaultControl { get; init; }

    protected override SceneObject DefaultSelectable => DefaultControl.Object;
}

/// <summary>A selectable view whose provider has a known type, or is given.</summary>
public abstract class SelectableView<T, TR> : StaticSelectableView<T>
    where T : class
    where TR : ReactiveViewModelProvider<T>
{
    /// <inheritdoc cref="ReactiveView{T, TR}.ViewModelProvider"/>
    public TR? ViewModelProvider { get; set; }

    protected override T? ResolveViewModel() => (ViewModelProvider = FindProvider(ViewModelProvider))?.ViewModel;
}
