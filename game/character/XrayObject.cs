namespace Borvane.Game.Character;

/// <summary>Something that can be inside a building.</summary>
public sealed class XrayObject : NetworkComponent
{
    private readonly SyncSet<int> syncedInteriorTriggerIds = new();

    public bool IsInInterior => syncedInteriorTriggerIds.Count > 0;

    protected override void Register(NetworkMembers members) => members.Add(syncedInteriorTriggerIds);
}
