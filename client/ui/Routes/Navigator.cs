using System.Reactive.Subjects;

namespace Borvane.Client.Ui;

/// <summary>
/// The stack of screens of one layer. A navigation changes the stack at once, and its transition runs after all earlier ones,
/// even without a subscriber. The returned stream emits a value when the transition has ended. If that was before the subscription,
/// or there was nothing to do, it completes without a value.
/// </summary>
public sealed class Navigator : IDisposable
{
    private readonly ReactiveCollection<IRoute> navigationStack = [];
    private readonly ReactiveProperty<IRoute?> currentRoute = new();
    private readonly ReactiveProperty<IRoute> lastCompletedRoute = new(Observable.Never<IRoute>());
    private readonly StreamQueue transitions = new();
    private readonly Queue<Action> requests = new();
    private IRoute? transitioningRoute;
    private bool isRequesting;
    private bool isResetting;
    private bool isDisposed;

    public Navigator() => navigationStack.Counts.Subscribe(this, _ => currentRoute.Value = navigationStack.LastOrDefault());

    /// <summary>The top of the stack, also while its transition still waits.</summary>
    public IReadOnlyReactiveProperty<IRoute?> CurrentRoute => currentRoute;

    /// <summary>The screen that the last finished transition led to. Emits no value before the first has finished.</summary>
    public IReadOnlyReactiveProperty<IRoute> LastCompletedRoute => lastCompletedRoute;

    public int NavigationStackCount => navigationStack.Count;

    /// <summary>The screen below the top one.</summary>
    public IRoute? RouteBelow => navigationStack.Count > 1 ? navigationStack[^2] : null;

    /// <summary>Finds the navigator of the layer that an object belongs to.</summary>
    public static Navigator Of(SceneObject place) => place.GetInParents<NavigatorViewModelProvider>()!.ViewModel;

    /// <summary>Pushes a screen onto the stack.</summary>
    public IObservable<Unit> NavigateTo(IRoute route) => Request(() => Push(route));

    /// <summary>Replaces the top screen with another. The lowest screen is never replaced: the new one is pushed onto it.</summary>
    public IObservable<Unit> NavigateToAndReplace(IRoute route) => Request(() =>
    {
        var former = currentRoute.Value;
        if (former == route || navigationStack.Count < 2)
            return Push(route);

        navigationStack.RemoveAt(navigationStack.Count - 1);
        navigationStack.Add(route);
        return Transit(former, route);
    });

    /// <summary>Goes back to the screen below; the lowest one stays.</summary>
    public IObservable<Unit> NavigateBack() => Request(Pop);

    /// <summary>
    /// Hides all screens, from the lowest up, then shows another one, or none. Requests that are made during this run after it.
    /// </summary>
    public IObservable<Unit> NavigateAndReset(IRoute? route = null) => Request(() => Begin(route));

    /// <summary>Hides the top screen, and clears the stack.</summary>
    public IObservable<Unit> Reset() => Request(() =>
    {
        transitioningRoute?.CompleteTransition();
        var former = currentRoute.Value;
        navigationStack.Clear();
        return former is null ? Done : transitions.Add(RouteOut(former));
    });

    /// <summary>
    /// Removes a screen from anywhere in the stack, even if it is the lowest or the only one. Those above it stay.
    /// </summary>
    public IObservable<Unit> Close(IRoute route) => Request(() =>
    {
        if (currentRoute.Value == route)
            return navigationStack.Count > 1 ? Pop() : Begin(null);

        return navigationStack.Remove(route) ? transitions.Add(RouteOut(route)) : Done;
    });

    /// <summary>Whether a screen is on the stack, or may be pushed by a request that waits for a reset.</summary>
    public bool Holds(IRoute route) => navigationStack.Contains(route) || requests.Count > 0;

    /// <summary>Ends the latest transition early, then pushes a screen.</summary>
    public IObservable<Unit> NavigateInterruptTo(IRoute route) => Request(() =>
    {
        transitioningRoute?.CompleteTransition();
        return Push(route);
    });

    /// <summary>The same, but the screen that is leaving finishes its animation.</summary>
    public IObservable<Unit> NavigateInterruptIncomingTo(IRoute route) => Request(() =>
    {
        transitioningRoute?.CompleteIncomingTransition();
        return Push(route);
    });

    /// <summary>Stops the running transition without notifying its subscribers, and hides all screens that still exist.</summary>
    public void Dispose()
    {
        isDisposed = true;
        requests.Clear();
        transitions.Dispose();
        foreach (var route in navigationStack)
            route.DeactivateView();

        navigationStack.Clear();
        currentRoute.Dispose();
        lastCompletedRoute.Dispose();
    }

    private static IObservable<Unit> Done => Observable.Return(Unit.Default);

    /// <summary>Runs one request after the other, even if a screen makes the next request while it is being shown.</summary>
    private IObservable<Unit> Request(Func<IObservable<Unit>> navigation)
    {
        if (isDisposed)
            return Observable.Empty<Unit>();

        var outcome = new Subject<Unit>();
        requests.Enqueue(() => Observable.Defer(navigation).Do(static _ => { }, Report).Subscribe(outcome));
        RunRequests();
        return outcome;
    }

    private void RunRequests()
    {
        if (isRequesting)
            return;

        isRequesting = true;
        while (!isResetting && requests.TryDequeue(out var request))
            request();

        isRequesting = false;
    }

    private IObservable<Unit> Push(IRoute route)
    {
        var former = currentRoute.Value;
        if (former == route)
            return Done;

        navigationStack.Add(route);
        return Transit(former, route);
    }

    private IObservable<Unit> Pop()
    {
        if (navigationStack.Count < 2)
            return Done;

        // A navigation from a popup to the screen below it puts that screen on the stack twice.
        var former = currentRoute.Value;
        while (navigationStack.Count > 1 && currentRoute.Value == former)
            navigationStack.RemoveAt(navigationStack.Count - 1);

        var next = currentRoute.Value!;
        if (next == former)
            return Done;

        // The next screen is a popup, so the screen below it has to be shown first.
        if (next is PopUpRoute && former is not PopUpRoute && navigationStack.LastOrDefault(route => route is not PopUpRoute) is { } ground && ground != former)
        {
            transitions.Add(ground.RouteFrom(former)).Subscribe(static _ => { }, Report);
            former = ground;
        }

        return Transit(former, next);
    }

    /// <summary>Hides all screens and clears the stack, then shows another screen, or none.</summary>
    private IObservable<Unit> Begin(IRoute? route)
    {
        isResetting = true;
        transitioningRoute?.CompleteTransition();
        return transitions.Add(navigationStack.ToArray().Select(RouteOut).Concat()).SelectMany(_ =>
        {
            // A popup may have replaced the screen below it on the stack, which is still visible.
            foreach (var popup in navigationStack.OfType<PopUpRoute>())
                popup.Covered?.DeactivateView();

            navigationStack.Clear();
            try
            {
                return route is null ? Done : Push(route);
            }
            finally
            {
                isResetting = false;
                RunRequests();
            }
        });
    }

    private IObservable<Unit> Transit(IRoute? from, IRoute to)
    {
        transitioningRoute = to;
        return transitions.Add(to.RouteFrom(from)).Do(_ => lastCompletedRoute.Value = to);
    }

    private IObservable<Unit> RouteOut(IRoute route) => Observable.Defer(route.RouteOut).Catch((Exception error) =>
    {
        Report(error);
        return Observable.Empty<Unit>();
    });

    private void Report(Exception error) => World.Current.Log.Exception(error, this);
}
