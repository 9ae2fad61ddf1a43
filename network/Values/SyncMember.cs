namespace Borvane.Network;

/// <summary>
/// A value that the server writes and every client reads. It is sent at the end of the tick in which it changed, but not more
/// often than its interval allows. The last state is never lost.
/// </summary>
public abstract class SyncMember(float interval)
{
    private uint nextTick;

    internal int Index { get; private set; } = -1;

    internal bool IsChanged { get; private set; }

    protected NetworkComponent? Component { get; private set; }

    /// <summary>False on a client whose object is spawned: there only the server's values count.</summary>
    protected bool MayWrite => Component is not { IsSpawned: true, IsServer: false };

    /// <summary>Whether changes made here are reported as the server's.</summary>
    protected bool IsAsServer => Component is { IsServer: true };

    internal void Bind(NetworkComponent component, int index)
    {
        Component = component;
        Index = index;
    }

    internal bool IsDue(uint tick) => IsChanged && tick >= nextTick;

    /// <summary>Sends the value with the next batch, without waiting for its interval.</summary>
    internal void Hurry() => nextTick = 0;

    /// <summary>Marks the value as sent.</summary>
    internal void Settle(uint tick)
    {
        IsChanged = false;
        nextTick = interval <= 0 ? 0 : tick + (uint)MathF.Ceiling(interval * (Component!.Network?.TickRate ?? 30) - 1e-3f);
        ForgetChanges();
    }

    /// <summary>Restores the initial value, because the object may be reused.</summary>
    internal void Reset()
    {
        IsChanged = false;
        nextTick = 0;
        ForgetChanges();
        ResetValue();
    }

    /// <summary>Writes the whole value, for a client that has none of it.</summary>
    internal abstract void WriteAll(ByteWriter writer);

    /// <summary>Writes what changed since the value was last sent. False when nothing did.</summary>
    internal virtual bool WriteChanges(ByteWriter writer)
    {
        WriteAll(writer);
        return true;
    }

    /// <summary>Reads the output of both methods above. On a host <paramref name="apply"/> is false, as the value is already set.</summary>
    internal abstract void Read(ByteReader reader, bool apply);

    protected abstract void ResetValue();

    protected virtual void ForgetChanges()
    {
    }

    protected void MarkChanged()
    {
        if (Component is not { IsSpawned: true, IsServer: true } component)
            return;

        IsChanged = true;
        component.HasChanges = true;
        component.NetworkObject!.MarkChanged();
    }
}
