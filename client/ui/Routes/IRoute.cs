namespace Borvane.Client.Ui;

/// <summary>One screen of a navigator's stack. Its streams do nothing until somebody subscribes.</summary>
public interface IRoute
{
    ITransition Transition { get; }

    IReadOnlyReactiveProperty<bool> IsActivated { get; }

    /// <summary>Comes in, and decides how the one that was there goes.</summary>
    IObservable<Unit> RouteFrom(IRoute? outgoingRoute);

    /// <summary>Leaves, without another that comes.</summary>
    IObservable<Unit> RouteOut();

    /// <summary>Cuts short the transition with which this route last came in, or comes in next if that still waits.</summary>
    void CompleteTransition();

    /// <summary>Cuts short how the other one goes.</summary>
    void CompleteOutgoingTransition();

    /// <summary>Cuts short how this one comes.</summary>
    void CompleteIncomingTransition();

    void ActivateView();

    void DeactivateView();

    void EnableViewInteraction();

    void DisableViewInteraction();

    /// <summary>Ends it with the route.</summary>
    void AddDisposable(IDisposable disposable);
}

/// <summary>How a screen comes and goes. It plays when somebody subscribes, and ends at once when the flag turns true.</summary>
public interface ITransition
{
    /// <summary>In seconds.</summary>
    double BuildInDuration { get; }

    /// <inheritdoc cref="BuildInDuration"/>
    double BuildOutDuration { get; }

    IObservable<Unit> TransitionIn(IObservable<bool> forceComplete);

    IObservable<Unit> TransitionOut(IObservable<bool> forceComplete);
}
