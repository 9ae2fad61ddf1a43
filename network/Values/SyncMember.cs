namespace Borvane.Network;

/// <summary>
/// A value that the server writes and every client reads. It goes out at the end of the tick in which it changed, or with an
/// interval at most so often; the last state is never lost.
/// </summary>
public abstract class SyncMember(float interval)
{
    private uint nextTick;

    internal int Index { get; private set; } = -1;

    internal bool IsChanged { get; private set; }

    protected NetworkComponent? Component { get; private set; }

    /// <summary>False on a client that shows somebody else's state: what it writes would be wrong there.</summary>
    protected bool MayWrite => Component is not { IsSpawned: true, IsServer: false };

    /// <summary>Whether events tell of the server's own change.</summary>
    protected bool IsAsServer => Component is { IsServer: true };

    internal void Bind(NetworkComponent component, int index)
    {
        Component = component;
        Index = index;
    }

    internal bool IsDue(uint tick) => IsChanged && tick >= nextTick;

    /// <summary>Sends what is held back with the next batch.</summary>
    internal void Hurry() => nextTick = 0;

    /// <summary>It has been sent.</summary>
    internal void Settle(uint tick)
    {
        IsChanged = false;
        nextTick = interval <= 0 ? 0 : tick + (uint)MathF.Ceiling(interval * (Component!.Network?.TickRate ?? 30) - 1e-3f);
        ForgetChanges();
    }

    /// <summary>Back to how it was made, for the object's next life.</summary>
    internal void Reset()
    {
        IsChanged = false;
        nextTick = 0;
        ForgetChanges();
        ResetValue();
    }

    /// <summary>All of it, for a client that knows nothing.</summary>
    internal abstract void WriteAll(ByteWriter writer);

    /// <summary>What changed since it was last sent; false when that is nothing after all.</summary>
    internal virtual bool WriteChanges(ByteWriter writer)
    {
        WriteAll(writer);
        return true;
    }

    /// <summary>Reads either of the two. What a host's own client reads it knows already.</summary>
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
