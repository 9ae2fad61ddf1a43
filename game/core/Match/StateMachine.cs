namespace Borvane.Game.Core;

/// <summary>One visit to a state of a <see cref="StateMachine{T}"/>.</summary>
public interface IState<T>
{
    /// <summary>
    /// Called once, before the state is published. The stream is subscribed to after that. Its last value is the next state.
    /// </summary>
    IObservable<T> OnEnter();

    T GetStateType();
}

/// <summary>
/// Runs one state at a time; each decides the next one. If a state fails, or ends without naming the next one, the machine stops
/// there.
/// </summary>
/// <param name="initial">The state until the machine starts.</param>
/// <param name="enter">Creates a state for each visit; null if there is nothing to enter.</param>
public sealed class StateMachine<T>(T initial, Func<T, IState<T>?> enter)
{
    private readonly ReactiveProperty<T> state = new(initial);
    private readonly SerialDisposable visit = new();

    public IReadOnlyReactiveProperty<T> State => state;

    /// <summary>Raised with the error when the machine has stopped for good.</summary>
    public event Action<Exception>? Failed;

    /// <summary>Runs until the returned object is disposed. The state then keeps its last value.</summary>
    /// <param name="announcement">Logged at every change, with the old state for {0} and the new one for {1}.</param>
    public IDisposable Start(IState<T> first, string announcement)
    {
        var log = World.Current.Log;
        var previous = state.Value;
        var announcing = state.Skip(1).Subscribe(this, next =>
        {
            log.Info(string.Format(null, announcement, previous, next));
            previous = next;
        });
        Enter(first);
        return new CompositeDisposable(visit, announcing);
    }

    private void Enter(IState<T> next)
    {
        try
        {
            var decision = next.OnEnter().LastAsync();

            // Disposes the last state's subscription. Setting the state may already dispose the new one, before it is subscribed.
            var following = new SingleAssignmentDisposable();
            visit.Disposable = following;
            state.Value = next.GetStateType();
            if (!following.IsDisposed)
                following.Disposable = decision.Subscribe(Follow, Fail);
        }
        catch (Exception error)
        {
            Fail(error);
        }
    }

    private void Follow(T value)
    {
        try
        {
            if (enter(value) is { } next)
                Enter(next);
        }
        catch (Exception error)
        {
            Fail(error);
        }
    }

    private void Fail(Exception error)
    {
        visit.Dispose();
        World.Current.Log.Exception(error, this);
        Failed?.Invoke(error);
    }
}
