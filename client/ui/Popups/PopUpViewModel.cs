namespace Borvane.Client.Ui;

/// <summary>A popup over the current screen that asks the player one question at a time.</summary>
public abstract class PopUpViewModel(IRoute popupRoute) : IActivatableViewModel
{
    private readonly ReactiveProperty<bool> isBusy = new();

    public IRoute PopupRoute { get; } = popupRoute;

    public ViewModelActivator Activator { get; } = new();

    /// <summary>Whether its view is shown.</summary>
    public IReadOnlyReactiveProperty<bool> IsActivated => Activator.IsActivated;

    /// <summary>True from a question until it is answered and the popup has closed.</summary>
    public IReadOnlyReactiveProperty<bool> IsBusy => isBusy;

    /// <summary>The question that the view answers; the popup closes by itself.</summary>
    public Interaction<(GenericPopupOptions Options, Navigator Navigator), bool> ShowPopupInteraction { get; } = new();

    /// <summary>
    /// On subscription, asks a question as soon as the earlier ones are answered. Emits the answer, or false if the popup was closed
    /// without one, and completes when the popup has closed. Unsubscribing withdraws the question.
    /// </summary>
    public IObservable<bool> ShowPopUp(GenericPopupOptions options, Navigator navigator) => isBusy
        .FirstAsync(_ => !isBusy.Value)
        .SelectMany(_ => Ask(options, navigator));

    /// <summary>
    /// Shows another layer's popup over this one, which is disabled until that has closed. Then the control that was selected
    /// before is selected again.
    /// </summary>
    protected IObservable<bool> WaitFor(IObservable<bool> other) => Observable.Defer(() =>
    {
        var selection = World.Current.Selection;
        var before = selection.Selected;
        PopupRoute.DisableViewInteraction();
        return other.TakeLast(1).Do(_ =>
        {
            PopupRoute.EnableViewInteraction();
            if (before?.Get<Control>() is { Reacts: true })
                selection.Select(before);
        });
    });

    private IObservable<bool> Ask(GenericPopupOptions options, Navigator navigator)
    {
        isBusy.Value = true;
        navigator.NavigateTo(PopupRoute);
        World.Current.Updates
            .FirstAsync(_ => !IsActivated.Value && !navigator.Holds(PopupRoute))
            .Subscribe(_ => isBusy.Value = false);

        // The view needs a frame to be ready.
        var answers = Observable.Using(
            () => Disposable.Create(() => navigator.Close(PopupRoute)),
            popup => IsActivated.FirstTrue()
                .DelayFrames()
                .SelectMany(_ => ShowPopupInteraction.Handle((options, navigator)))
                .Do(_ => popup.Dispose()));
        return answers
            .Concat(Observable.Never<bool>())
            .TakeUntil(isBusy.FirstFalse())
            .DefaultIfEmpty();
    }
}

/// <summary>The popup for everything that needs no popup of its own.</summary>
public sealed class GenericPopupViewModel(IRoute popupRoute) : PopUpViewModel(popupRoute);
