using System.Reactive.Subjects;

namespace Borvane.Client.Ui;

/// <summary>
/// The stack of screens of one layer. A navigation changes the stack at once, and its transition runs when those asked for before
/// are over. The stream that it returns goes on by itself: it gives a value when the transition has ended, and only completes for
/// whoever comes later or when there was nothing to do.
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

    /// <summary>The screen to which the last transition led that has ended. Silent before the first.</summary>
    public IReadOnlyReactiveProperty<IRoute> LastCompletedRoute => lastCompletedRoute;

    public int NavigationStackCount => navigationStack.Count;

    /// <summary>The one below the top.</summary>
    public IRoute? RouteBelow => navigationStack.Count > 1 ? navigationStack[^2] : null;

    /// <summary>The one whose layer a place belongs to.</summary>
    public static Navigator Of(SceneObject place) => place.GetInParents<NavigatorViewModelProvider>()!.ViewModel;

    /// <summary>Puts a screen on the top.</summary>
    public IObservable<Unit> NavigateTo(IRoute route) => Request(() => Push(route));

    /// <summary>Puts a screen in the place of the top one; the lowest one stays below it.</summary>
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

    /// <summary>Takes all screens away from the lowest up, then shows another, or none. What is asked for meanwhile comes after that.</summary>
    public IObservable<Unit> NavigateAndReset(IRoute? route = null) => Request(() => Begin(route));

    /// <summary>Takes the top screen away and forgets those below it.</summary>
    public IObservable<Unit> Reset() => Request(() =>
    {
        transitioningRoute?.CompleteTransition();
        var former = currentRoute.Value;
        navigationStack.Clear();
        return former is null ? Done : transitions.Add(RouteOut(former));
    });

    /// <summary>Takes a screen away wherever it stands, be it the lowest one or the only one. Those above it stay.</summary>
    public IObservable<Unit> Close(IRoute route) => Request(() =>
    {
        if (currentRoute.Value == route)
            return navigationStack.Count > 1 ? Pop() : Begin(null);

        return navigationStack.Remove(route) ? transitions.Add(RouteOut(route)) : Done;
    });

    /// <summary>Whether a screen is on the stack, or may come there once a reset is over.</summary>
    public bool Holds(IRoute route) => navigationStack.Contains(route) || requests.Count > 0;

    /// <summary>Cuts the latest transition short before it navigates.</summary>
    public IObservable<Unit> NavigateInterruptTo(IRoute route) => Request(() =>
    {
        transitioningRoute?.CompleteTransition();
        return Push(route);
    });

    /// <summary>The same, but the screen that is going takes its time.</summary>
    public IObservable<Unit> NavigateInterruptIncomingTo(IRoute route) => Request(() =>
    {
        transitioningRoute?.CompleteIncomingTransition();
        return Push(route);
    });

    /// <summary>Ends the transition that runs; nobody hears of it. Screens that outlive it are hidden.</summary>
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

    /// <summary>One request after the other, also when a screen that comes asks for the next.</summary>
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

        // Whoever went from a popup to the screen below it has that twice.
        var former = currentRoute.Value;
        while (navigationStack.Count > 1 && currentRoute.Value == former)
            navigationStack.RemoveAt(navigationStack.Count - 1);

        var next = currentRoute.Value!;
        if (next == former)
            return Done;

        // A popup stands over the screen below it, and that has to come back first.
        if (next is PopUpRoute && former is not PopUpRoute && navigationStack.LastOrDefault(route => route is not PopUpRoute) is { } ground && ground != former)
        {
            transitions.Add(ground.RouteFrom(former)).Subscribe(static _ => { }, Report);
            former = ground;
        }

        return Transit(former, next);
    }

    /// <summary>Begins anew with a screen, or with none.</summary>
    private IObservable<Unit> Begin(IRoute? route)
    {
        isResetting = true;
        transitioningRoute?.CompleteTransition();
        return transitions.Add(navigationStack.ToArray().Select(RouteOut).Concat()).SelectMany(_ =>
        {
            // A popup may have taken the place of the screen that is still seen below it.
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
