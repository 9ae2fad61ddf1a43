using System.Reactive.Subjects;

namespace Borvane.Client.Ui;

/// <summary>
/// Runs one stream after the other. A stream first reports its end and then cleans up, in the same call. The next one begins only
/// after that.
/// </summary>
internal sealed class StreamQueue : IDisposable
{
    private readonly Queue<(IObservable<Unit> Stream, AsyncSubject<Unit> Outcome)> waiting = new();
    private SingleAssignmentDisposable? running;

    /// <summary>Emits one value when the stream has ended, or fails as it does.</summary>
    public IObservable<Unit> Add(IObservable<Unit> stream)
    {
        var outcome = new AsyncSubject<Unit>();
        waiting.Enqueue((stream, outcome));
        RunNext();
        return outcome;
    }

    /// <summary>Stops the running stream and drops those that wait, without notifying their subscribers.</summary>
    public void Dispose()
    {
        waiting.Clear();
        running?.Dispose();
    }

    private void RunNext()
    {
        while (running is null && waiting.TryDequeue(out var next))
        {
            var turn = running = new SingleAssignmentDisposable();
            var isStarting = true;
            var isOver = false;
            turn.Disposable = next.Stream.IgnoreElements().Materialize().Subscribe(end =>
            {
                isOver = true;
                World.Current.Log.Guard(() => Tell(next.Outcome, end.Exception), this);
                if (isStarting)
                    return;

                World.Current.Log.Guard(turn.Dispose, this);
                running = null;
                RunNext();
            });
            isStarting = false;
            if (isOver)
                running = null;
        }
    }

    private static void Tell(AsyncSubject<Unit> outcome, Exception? error)
    {
        if (error is not null)
        {
            outcome.OnError(error);
            return;
        }

        outcome.OnNext(Unit.Default);
        outcome.OnCompleted();
    }
}
