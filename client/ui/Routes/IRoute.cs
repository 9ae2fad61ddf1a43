namespace Borvane.Client.Ui;

/// <summary>One screen of a navigator's stack. Its streams do nothing without a subscription.</summary>
public interface IRoute
{
    ITransition Transition { get; }

    IReadOnlyReactiveProperty<bool> IsActivated { get; }

    /// <summary>Shows this screen, and decides how the previous one leaves.</summary>
    IObservable<Unit> RouteFrom(IRoute? outgoingRoute);

    /// <summary>Hides this screen, without showing another.</summary>
    IObservable<Unit> RouteOut();

    /// <summary>
    /// Ends the latest transition to this route early. If that one still waits for its turn, it will end at once when it starts.
    /// </summary>
    void CompleteTransition();

    /// <summary>Ends the previous screen's part of that transition early.</summary>
    void CompleteOutgoingTransition();

    /// <summary>Ends this screen's part of that transition early.</summary>
    void CompleteIncomingTransition();

    void ActivateView();

    void DeactivateView();

    void EnableViewInteraction();

    void DisableViewInteraction();

    /// <summary>Disposes it together with the route.</summary>
    void AddDisposable(IDisposable disposable);
}

/// <summary>
/// The animations that show and hide a screen. Each plays on subscription, and ends at once when <c>forceComplete</c>
/// emits true.
/// </summary>
public interface ITransition
{
    /// <summary>In seconds.</summary>
    double BuildInDuration { get; }

    /// <inheritdoc cref="BuildInDuration"/>
    double BuildOutDuration { get; }

    IObservable<Unit> TransitionIn(IObservable<bool> forceComplete);

    IObservable<Unit> TransitionOut(IObservable<bool> forceComplete);
}
