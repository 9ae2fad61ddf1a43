namespace Borvane.Game.Core;

/// <summary>One visit to a state of a <see cref="StateMachine{T}"/>.</summary>
public interface IState<T>
{
    /// <summary>Runs once, before the state is announced; the stream is followed after that. Its last value is the next state.</summary>
    IObservable<T> OnEnter();

    T GetStateType();
}

/// <summary>
/// Is in one state at a time and goes where that one leads. A state that fails, or ends without saying what comes next, stops the
/// machine where it is.
/// </summary>
/// <param name="initial">Stands until the machine starts.</param>
/// <param name="enter">Makes a state for each visit; none for what leads nowhere.</param>
public sealed class StateMachine<T>(T initial, Func<T, IState<T>?> enter)
{
    private readonly ReactiveProperty<T> state = new(initial);
    private readonly SerialDisposable visit = new();

    public IReadOnlyReactiveProperty<T> State => state;

    /// <summary>Why the machine stands still for good.</summary>
    public event Action<Exception>? Failed;

    /// <summary>Runs until what this gives is disposed; the state then keeps its last value.</summary>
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

            // Ends the last state's stream, and can end this one's before it is followed.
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
