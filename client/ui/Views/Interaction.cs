using System.Reactive.Concurrency;

namespace Borvane.Client.Ui;

/// <summary>
/// A question that a view model asks its views. The handler that was registered last is asked first; if it gives no answer, the
/// one before it is asked.
/// </summary>
public class Interaction<TInput, TOutput>(IScheduler? handlerScheduler = null)
{
    private readonly List<Func<InteractionContext<TInput, TOutput>, IObservable<Unit>>> handlers = [];
    private readonly Lock sync = new();
    private readonly IScheduler handlerScheduler = handlerScheduler ?? CurrentThreadScheduler.Instance;

    /// <summary>Disposing the result removes the handler.</summary>
    public IDisposable RegisterHandler(Action<InteractionContext<TInput, TOutput>> handler)
    {
        ArgumentNullException.ThrowIfNull(handler);
        return Register(context => ObservableUtility.FromAction(() => handler(context)));
    }

    /// <inheritdoc cref="RegisterHandler(Action{InteractionContext{TInput, TOutput}})"/>
    public IDisposable RegisterHandler(Func<InteractionContext<TInput, TOutput>, Task> handler)
    {
        ArgumentNullException.ThrowIfNull(handler);
        return Register(context => handler(context).AsStream().ObserveOn(handlerScheduler));
    }

    /// <summary>The handler has answered once its stream emits a value. Disposing the result removes it.</summary>
    public IDisposable RegisterHandler<T>(Func<InteractionContext<TInput, TOutput>, IObservable<T>> handler)
    {
        ArgumentNullException.ThrowIfNull(handler);
        return Register(context => handler(context).AsUnit());
    }

    /// <summary>
    /// On subscription, asks the handlers that are registered now. Emits the answer, or fails when no handler has one.
    /// </summary>
    public virtual IObservable<TOutput> Handle(TInput input)
    {
        var context = new InteractionContext<TInput, TOutput>(input);
        return GetHandlers()
            .Reverse()
            .ToObservable(handlerScheduler)
            .Select(handler => Observable.Defer(() => handler(context)))
            .Concat()
            .TakeUntil(_ => context.IsHandled)
            .Select(_ => default(TOutput)!)
            .IgnoreElements()
            .Concat(Observable.Defer(() => context.IsHandled
                ? Observable.Return(context.GetOutput())
                : Observable.Throw<TOutput>(new UnhandledInteractionException<TInput, TOutput>(this, input))));
    }

    protected Func<InteractionContext<TInput, TOutput>, IObservable<Unit>>[] GetHandlers()
    {
        lock (sync)
            return [.. handlers];
    }

    private IDisposable Register(Func<InteractionContext<TInput, TOutput>, IObservable<Unit>> handler)
    {
        lock (sync)
            handlers.Add(handler);

        return Disposable.Create(() =>
        {
            lock (sync)
                handlers.Remove(handler);
        });
    }
}

/// <summary>A question that was asked once, and its answer.</summary>
public sealed class InteractionContext<TInput, TOutput>
{
    private TOutput output = default!;
    private int outputSet;

    internal InteractionContext(TInput input) => Input = input;

    public TInput Input { get; }

    public bool IsHandled => outputSet == 1;

    /// <summary>Answers; a second answer is an error.</summary>
    public void SetOutput(TOutput answer)
    {
        if (Interlocked.CompareExchange(ref outputSet, 1, 0) != 0)
            throw new InvalidOperationException("Output has already been set.");

        output = answer;
    }

    public TOutput GetOutput() => IsHandled ? output : throw new InvalidOperationException("Output has not been set.");
}
