namespace Borvane.Client.Ui;

/// <summary>Selects one of its controls for keys and gamepad whenever it can be used: the one where the player was, if it is still there.</summary>
public abstract class DynamicSelectableView<T> : ReactiveView<T>
    where T : class
{
    private SceneObject? lastSelectable;

    /// <summary>Always begin at the default control.</summary>
    public bool RestoreToDefaultSelectable { get; set; }

    protected abstract SceneObject? DefaultSelectable { get; }

    /// <summary>What was selected last may belong to a screen that lies under this one by now.</summary>
    protected SceneObject? InitialSelectable =>
        !RestoreToDefaultSelectable && WidgetGroup.IsOpen(lastSelectable) ? lastSelectable : DefaultSelectable;

    private bool IsCovered => World.Selection.Selected is { IsActiveInHierarchy: true } selected && OrderOf(selected) > OrderOf(Object);

    protected override void Created()
    {
        base.Created();
        WhenInteractable(group =>
        {
            group.Add(Disposable.Create(Remember));
            SetSelectedObject();

            // What lay over this screen may know of nothing to which it could give the keys back, or only of something below.
            var wasCovered = IsCovered;
            World.LateUpdates.Listen(this, group, _ =>
            {
                if (wasCovered && !IsCovered && !WidgetGroup.IsOpen(World.Selection.Selected))
                    SetSelectedObject();

                wasCovered = IsCovered;

                // A list below may have come only now, and sent the player to one of its entries.
                if (World.Selection.Selected is { IsActiveInHierarchy: true } selected && OrderOf(selected) < OrderOf(Object))
                    SetSelectedObject(DefaultSelectable);
            });
        });
    }

    protected void SetSelectedObject() => SetSelectedObject(InitialSelectable);

    /// <summary>Selects something else, or nothing. What lies over this screen keeps the keys until it has gone.</summary>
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

/// <summary>A selectable view whose provider is of a known kind, or given.</summary>
public abstract class SelectableView<T, TR> : StaticSelectableView<T>
    where T : class
    where TR : ReactiveViewModelProvider<T>
{
    /// <inheritdoc cref="ReactiveView{T, TR}.ViewModelProvider"/>
    public TR? ViewModelProvider { get; set; }

    protected override T? ResolveViewModel() => (ViewModelProvider = FindProvider(ViewModelProvider))?.ViewModel;
}
