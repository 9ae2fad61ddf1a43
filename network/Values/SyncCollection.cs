namespace Borvane.Network;

/// <summary>What synchronised collections share: a client may not write them.</summary>
public abstract class SyncCollection(float interval) : SyncMember(interval)
{
    /// <summary>Whether a write may happen. Predicted hits try it on clients all the time: one warning for each component is enough.</summary>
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
