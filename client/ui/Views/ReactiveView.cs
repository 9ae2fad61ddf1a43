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
/// Shows a view model. It finds the nearest one above it, keeps it active while it is switched on itself, and says in blocks what
/// to bind: some for as long as it is shown, some for as long as it can be used.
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

    /// <summary>What makes all controls of the view react or not. A view that no route drives has none.</summary>
    public WidgetGroup? CanvasGroup { get; set; }

    /// <summary>Whether a lost selection comes back while the view can be used.</summary>
    public bool AutoRecoverSelection { get; set; }

    /// <summary>Another one shows the view and lets go of the last one.</summary>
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

        // First: a view that finds its view model begins anew, and is closed by that.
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

    /// <summary>Runs a block each time the view is shown, from the next time on; what it adds to the group ends when the view is hidden.</summary>
    protected void WhenActivated(Action<CompositeDisposable> block) => activationBlocks.Add(block);

    /// <inheritdoc cref="WhenActivated(Action{CompositeDisposable})"/>
    protected void WhenActivated(Action<T, CompositeDisposable> block) => WhenActivated(group => block(ViewModel!, group));

    /// <summary>Runs a block each time the view can be used, from the next time on; what it adds to the group ends when it can't.</summary>
    protected void WhenInteractable(Action<CompositeDisposable> block) => interactionBlocks.Add(block);

    /// <inheritdoc cref="WhenInteractable(Action{CompositeDisposable})"/>
    protected void WhenInteractable(Action<T, CompositeDisposable> block) => WhenInteractable(group => block(ViewModel!, group));

    protected virtual T? ResolveViewModel() => FindProvider<ReactiveViewModelProvider<T>>()?.ViewModel;

    /// <summary>The one that is given while it lives, else the nearest above the view, or the one that is registered.</summary>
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
        // A transition that ends with the scene may have made it usable once more.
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
        // One that comes meanwhile runs the next time.
        var count = blocks.Count;
        for (var i = 0; i < count; i++)
        {
            var block = blocks[i];
            Log.Guard(() => block(group), this);
        }
    }

    /// <summary>Begins anew by itself: motion and selection below it go on.</summary>
    private void Reset()
    {
        if (!IsActiveAndEnabled)
        {
            // It switched itself off when it had nothing to show.
            IsEnabled = true;
            ActivateView();
            return;
        }

        IsEnabled = false;
        IsEnabled = true;
    }
}

/// <summary>A view whose provider is of a known kind, or given.</summary>
public abstract class ReactiveView<T, TR> : ReactiveView<T>
    where T : class
    where TR : ReactiveViewModelProvider<T>
{
    /// <summary>Looked for above the view when none is given.</summary>
    public TR? ViewModelProvider { get; set; }

    protected override T? ResolveViewModel() => (ViewModelProvider = FindProvider(ViewModelProvider))?.ViewModel;
}
