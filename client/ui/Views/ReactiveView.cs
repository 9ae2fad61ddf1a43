namespace Borvane.Client.Ui;

/// <summary>The base of every view.</summary>
public abstract class ReactiveView : Component, IView
{
    public abstract bool IsInteractable { get; }

    public abstract bool IsActivated { get; }

    public abstract void EnableInteraction();

    public abstract void DisableInteraction();

    public abstract void ActivateView();

    public abstract void DeactivateView();
}

/// <summary>
/// Shows a view model. The view uses the nearest one above it, and keeps it active while the view is enabled. Subclasses set up
/// their bindings in blocks: some run while the view is shown, others while it can be used.
/// </summary>
public abstract class ReactiveView<T> : ReactiveView
    where T : class
{
    private readonly List<Action<CompositeDisposable>> activationBlocks = [];
    private readonly List<Action<CompositeDisposable>> interactionBlocks = [];
    private readonly CompositeDisposable disposables = [];
    private readonly CompositeDisposable interactableDisposables = [];
    private bool isCreated;
    private bool isInteractable = true;

    /// <summary>Enables and disables all controls of the view. Null for a view that no route controls.</summary>
    public WidgetGroup? CanvasGroup { get; set; }

    /// <summary>Whether a lost selection is restored while the view can be used.</summary>
    public bool AutoRecoverSelection { get; set; }

    /// <summary>Setting another one shows the view, and releases the former one.</summary>
    public T? ViewModel
    {
        get;
        set
        {
            if (ReferenceEquals(field, value))
                return;

            field = value;
            if (isCreated && value is not null)
                Reset();
        }
    }

    public override bool IsInteractable => isInteractable;

    public override bool IsActivated => Object.IsActiveInHierarchy;

    public override void EnableInteraction()
    {
        if (IsDestroyed)
            return;

        // Has to come first: a view that gets its view model restarts, which disables its interaction.
        ViewModel ??= ResolveViewModel();
        if (CanvasGroup is not null)
            CanvasGroup.IsInteractable = true;

        if (ViewModel is null)
            return;

        isInteractable = true;
        interactableDisposables.Clear();
        Run(interactionBlocks, interactableDisposables);
        if (AutoRecoverSelection)
            RecoverSelection();
    }

    public override void DisableInteraction()
    {
        if (CanvasGroup is not null)
            CanvasGroup.IsInteractable = false;

        isInteractable = false;
        interactableDisposables.Clear();
    }

    public override void ActivateView()
    {
        if (!IsDestroyed)
            Object.IsActive = true;
    }

    public override void DeactivateView()
    {
        if (!IsDestroyed)
            Object.IsActive = false;
    }

    /// <summary>
    /// Runs a block each time the view is shown, from the next time on. The group is cleared when the view is hidden.
    /// </summary>
    protected void WhenActivated(Action<CompositeDisposable> block) => activationBlocks.Add(block);

    /// <inheritdoc cref="WhenActivated(Action{CompositeDisposable})"/>
    protected void WhenActivated(Action<T, CompositeDisposable> block) => WhenActivated(group => block(ViewModel!, group));

    /// <summary>
    /// Runs a block each time the view becomes usable, from the next time on. The group is cleared when it can't be used any more.
    /// </summary>
    protected void WhenInteractable(Action<CompositeDisposable> block) => interactionBlocks.Add(block);

    /// <inheritdoc cref="WhenInteractable(Action{CompositeDisposable})"/>
    protected void WhenInteractable(Action<T, CompositeDisposable> block) => WhenInteractable(group => block(ViewModel!, group));

    protected virtual T? ResolveViewModel() => FindProvider<ReactiveViewModelProvider<T>>()?.ViewModel;

    /// <summary>
    /// Returns the given provider unless it is destroyed. Otherwise looks above the view, then for a registered one.
    /// </summary>
    protected TR? FindProvider<TR>(TR? given = null)
        where TR : ReactiveViewModelProvider<T>
    {
        if (given is { IsDestroyed: false })
            return given;

        var provider = Object.GetInParents<TR>();
        if (provider is null)
            ServiceLocator.TryResolve(out provider);

        return provider;
    }

    protected override void Created()
    {
        isCreated = true;
        if (CanvasGroup is not null)
            CanvasGroup.IsInteractable = isInteractable;
    }

    protected override void Enabled()
    {
        if (ViewModel is null)
            return;

        if (ViewModel is IActivatableViewModel activatable)
            disposables.Add(activatable.Activator.Activate());

        Run(activationBlocks, disposables);
    }

    protected override void Started()
    {
        ViewModel ??= ResolveViewModel();
        if (ViewModel is null)
            IsEnabled = false;
    }

    protected override void Disabled()
    {
        disposables.Clear();
        DisableInteraction();
    }

    protected override void Destroyed()
    {
        // A transition that ends with the scene may have enabled the interaction once more.
        interactableDisposables.Dispose();
        disposables.Dispose();
    }

    private void RecoverSelection()
    {
        if (!ServiceLocator.TryResolve<SelectionService>(out var selection))
            return;

        selection.EnableReselection();
        interactableDisposables.Add(Disposable.Create(selection.DisableSelection));
    }

    private void Run(List<Action<CompositeDisposable>> blocks, CompositeDisposable group)
    {
        // A block that is added during the loop runs the next time.
        var count = blocks.Count;
        for (var i = 0; i < count; i++)
        {
            var block = blocks[i];
            Log.Guard(() => block(group), this);
        }
    }

    /// <summary>Restarts only this component, so that animations and the selection below it go on.</summary>
    private void Reset()
    {
        if (!IsActiveAndEnabled)
        {
            // The view disabled itself when it found no view model.
            IsEnabled = true;
            ActivateView();
            return;
        }

        IsEnabled = false;
        IsEnabled = true;
    }
}

/// <summary>A view whose provider has a known type, or is given.</summary>
public abstract class ReactiveView<T, TR> : ReactiveView<T>
    where T : class
    where TR : ReactiveViewModelProvider<T>
{
    /// <summary>Looked for above the view when none is given.</summary>
    public TR? ViewModelProvider { get; set; }

    protected override T? ResolveViewModel() => (ViewModelProvider = FindProvider(ViewModelProvider))?.ViewModel;
}
