using System.Collections.ObjectModel;
using System.Reactive;

namespace Borvane.Engine;

public readonly record struct CollectionAdd<T>(int Index, T Value);

public readonly record struct CollectionRemove<T>(int Index, T Value);

public readonly record struct CollectionReplace<T>(int Index, T OldValue, T NewValue);

public readonly record struct CollectionMove<T>(int OldIndex, int NewIndex, T Value);

/// <summary>A list whose changes can be watched.</summary>
public interface IReadOnlyReactiveCollection<T> : IReadOnlyList<T>
{
    IObservable<CollectionAdd<T>> Added { get; }

    IObservable<CollectionRemove<T>> Removed { get; }

    IObservable<CollectionReplace<T>> Replaced { get; }

    IObservable<CollectionMove<T>> Moved { get; }

    /// <summary>The list was cleared; its items are not reported as removed.</summary>
    IObservable<Unit> Cleared { get; }

    /// <summary>The number of items: at once, then whenever it changes.</summary>
    IObservable<int> Counts { get; }
}

/// <inheritdoc cref="IReadOnlyReactiveCollection{T}"/>
public sealed class ReactiveCollection<T> : Collection<T>, IReadOnlyReactiveCollection<T>
{
    private readonly Subscribers<CollectionAdd<T>> added = new();
    private readonly Subscribers<CollectionRemove<T>> removed = new();
    private readonly Subscribers<CollectionReplace<T>> replaced = new();
    private readonly Subscribers<CollectionMove<T>> moved = new();
    private readonly Subscribers<Unit> cleared = new();
    private readonly ReactiveProperty<int> counts;

    public ReactiveCollection()
        : this([])
    {
    }

    public ReactiveCollection(IEnumerable<T> items)
        : base([.. items]) => counts = new(Count);

    public IObservable<CollectionAdd<T>> Added => added;

    public IObservable<CollectionRemove<T>> Removed => removed;

    public IObservable<CollectionReplace<T>> Replaced => replaced;

    public IObservable<CollectionMove<T>> Moved => moved;

    public IObservable<Unit> Cleared => cleared;

    public IObservable<int> Counts => counts;

    /// <summary>Walks the list without allocating.</summary>
    public new List<T>.Enumerator GetEnumerator() => ((List<T>)Items).GetEnumerator();

    public void AddRange(IEnumerable<T> items)
    {
        foreach (var item in items)
            Add(item);
    }

    public void Move(int oldIndex, int newIndex)
    {
        var item = this[oldIndex];
        base.RemoveItem(oldIndex);
        base.InsertItem(newIndex, item);
        moved.Tell(new(oldIndex, newIndex, item));
    }

    protected override void InsertItem(int index, T item)
    {
        base.InsertItem(index, item);
        added.Tell(new(index, item));
        counts.Value = Count;
    }

    protected override void RemoveItem(int index)
    {
        var item = this[index];
        base.RemoveItem(index);
        removed.Tell(new(index, item));
        counts.Value = Count;
    }

    protected override void SetItem(int index, T item)
    {
        var old = this[index];
        base.SetItem(index, item);
        replaced.Tell(new(index, old, item));
    }

    protected override void ClearItems()
    {
        base.ClearItems();
        cleared.Tell(Unit.Default);
        counts.Value = Count;
    }
}
