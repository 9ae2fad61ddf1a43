namespace Borvane.Network;

/// <summary>What synchronised collections share: a client may not write them.</summary>
public abstract class SyncCollection(float interval) : SyncMember(interval)
{
    /// <summary>Whether a write may happen. Whoever tries it on a client does so again and again: one warning for each component is enough.</summary>
    protected bool AllowsWrite()
    {
        if (MayWrite)
            return true;

        if (!Component!.HasWarnedOfWrites)
            Component.Log.Warning($"{Component} changed a synchronised collection on a client; such changes are dropped.", Component);

        Component.HasWarnedOfWrites = true;
        return false;
    }
}
