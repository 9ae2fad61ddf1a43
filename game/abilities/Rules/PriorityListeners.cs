namespace Borvane.Game.Abilities;

/// <summary>Listeners in the order of their priorities, the lowest first.</summary>
internal sealed class PriorityListeners<T>
    where T : Delegate
{
    private readonly List<(T Listener, int Priority)> table = [];
    private T[]? ordered;

    /// <summary>The listeners to call. Changes take effect when this is read again.</summary>
    public T[] InOrder => ordered ??= [.. table.OrderBy(entry => entry.Priority).Select(entry => entry.Listener)];

    /// <summary>Adds a listener; one that is there already gets the new priority.</summary>
    public void Set(T listener, int priority)
    {
        var index = table.FindIndex(entry => entry.Listener == listener);
        if (index < 0)
            table.Add((listener, priority));
        else
            table[index] = (listener, priority);

        ordered = null;
    }

    public void Remove(T listener)
    {
        if (table.RemoveAll(entry => entry.Listener == listener) > 0)
            ordered = null;
    }
}
