using System.Reactive.Subjects;

namespace Borvane.Client.Ui;

/// <summary>
/// Shows an overlay on its own navigator. Callers pass the routes of the layers below it, from the lowest up. The topmost one
/// that is shown is disabled until the overlay has gone.
/// </summary>
public class OverlayViewModel(IRoute route) : IActivatableViewModel
{
    private readonly ReactiveProperty<bool> isShowing = new();
    private int showings;

    public ViewModelActivator Activator { get; } = new();

    public IReadOnlyReactiveProperty<bool> IsShowing => isShowing;

    public static IRoute? GetTopLayerRoute(IReadOnlyList<IRoute?>? routes) => routes?.LastOrDefault(layer => layer is { IsActivated.Value: true });

    public virtual IObservable<Unit> Show(Navigator navigator, IReadOnlyList<IRoute?>? routes)
    {
        GetTopLayerRoute(routes)?.DisableViewInteraction();
        isShowing.Value = true;
        showings++;
        return navigator.NavigateTo(route);
    }

    /// <summary>Hides the overlay, even without a subscriber. Emits one value when it has gone.</summary>
    public IObservable<Unit> Hide(Navigator navigator, IReadOnlyList<IRoute?>? routes)
    {
        var end = new AsyncSubject<Unit>();
        var ending = showings;
        navigator.Close(route).LastOrDefaultAsync().Do(_ => GiveBack(routes, ending)).Subscribe(end);
        return end;
    }

    private void GiveBack(IReadOnlyList<IRoute?>? routes, int ending)
    {
        // The overlay may have been shown again while it was closing.
        if (ending != showings)
            return;

        isShowing.Value = false;
        GetTopLayerRoute(routes)?.EnableViewInteraction();
    }
}

/// <summary>Makes an overlay's view model, and keeps it active for as long as this component exists.</summary>
public abstract class OverlayViewModeProvider<T> : ReactiveViewModelProvider<T>
    where T : class, IActivatableViewModel
{
    public required Route Route { get; init; }

    public override T ViewModel => field ??= Make();

    protected abstract T Make();

    protected override void Started() => ViewModel.Activator.Activate().AddTo(this);
}
