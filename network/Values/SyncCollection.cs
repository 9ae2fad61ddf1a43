namespace Borvane.Network;

/// <summary>The base of synchronized collections. Clients can't write to them.</summary>
public abstract class SyncCollection(float interval) : SyncMember(interval)
{
    /// <summary>
    /// Whether a write is allowed here. Code that writes on a client does so again and again, so there is only one warning for
    /// each component.
    /// </summary>
    protected bool AllowsWrite()
    {
        if (MayWrite)
            return true;

        if (!Component!.HasWarnedOfWrites)
            Component.Log.Warning($"{Component} tried to change a synchronized collection on a client: only the server can.", Component);

        Component.HasWarnedOfWrites = true;
        return false;
    }
}
