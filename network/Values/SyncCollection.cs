namespace Borvane.Network;

/// <summary>What synchronised collections share: a client may not write them, and is told once.</summary>
public abstract class SyncCollection(float interval) : SyncMember(interval)
{
    private bool hasWarned;

    /// <summary>Whether a write may happen. Predicted hits try it on clients all the time: it is dropped, with one warning.</summary>
    protected bool AllowsWrite()
    {
        if (MayWrite)
            return true;

        if (!hasWarned)
            Component!.Log.Warning($"{Component} changed a synchronised collection on a client; such changes are dropped.", Component);

        hasWarned = true;
        return false;
    }
}
