using System.Reactive.Subjects;

namespace Borvane.Client.Ui;

/// <summary>
/// Counts the views that show a view model. Its blocks run for the first one, and are undone after the last one.
/// </summary>
public sealed class ViewModelActivator : IDisposable
{
    private readonly List<Action<CompositeDisposable>> blocks = [];
    private readonly Subject<Unit> activated = new();
    private readonly Subject<Unit> deactivated = new();
    private readonly ReactiveProperty<bool> isActivated = new();
    private CompositeDisposable activation = [];
    private int count;

    /// <summary>Emits a value when all blocks have run.</summary>
    public IObservable<Unit> Activated => activated;

    /// <summary>Emits a value when everything that the blocks had set up is disposed.</summary>
    public IObservable<Unit> Deactivated => deactivated;

    public IReadOnlyReactiveProperty<bool> IsActivated => isActivated;

    /// <summary>Holds the view model active until the result is disposed.</summary>
    public IDisposable Activate()
    {
        count++;
        if (count == 1)
        {
            RunBlocks();
            activated.OnNext(Unit.Default);
            isActivated.Value = true;
        }

        return Disposable.Create(() => Deactivate());
    }

    /// <summary>
    /// Ends one activation. With <paramref name="ignoreRefCount"/> the view model is deactivated even if there are others.
    /// </summary>
    public void Deactivate(bool ignoreRefCount = false)
    {
        // A view may be destroyed after its view model.
        if (deactivated.IsDisposed)
            return;

        count--;
        if (count != 0 && !ignoreRefCount)
            return;

        var ending = activation;
        activation = [];
        ending.Dispose();
        deactivated.OnNext(Unit.Default);
        isActivated.Value = false;
    }

    /// <summary>Disposes what the blocks have set up, without notifying subscribers.</summary>
    public void Dispose()
    {
        activation.Dispose();
        activated.Dispose();
        deactivated.Dispose();
    }

    internal void AddActivationBlock(Action<CompositeDisposable> block) => blocks.Add(block);

    private void RunBlocks()
    {
        activation = [];
        try
        {
            foreach (var block in blocks.ToArray())
            {
                var group = new CompositeDisposable();
                activation.Add(group);
                block(group);
            }
        }
        catch
        {
            activation.Dispose();
            count--;
            throw;
        }
    }
}
