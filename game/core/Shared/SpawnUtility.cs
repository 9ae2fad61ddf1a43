namespace Borvane.Game.Core;

/// <summary>What happens to an object that is despawned.</summary>
public enum DespawnType
{
    Destroy,
    Pool,
}

/// <summary>Spawns objects that belong to the server.</summary>
public static class SpawnUtility
{
    public static NetworkObject GetPooledNetworkObject(Template template, bool asServer) =>
        NetworkManager.Instance!.Pool.Retrieve(template, asServer).Get<NetworkObject>()!;

    public static void SpawnNetworkObject(NetworkObject networkObject) => NetworkManager.Instance!.Objects.Spawn(networkObject.Object);

    public static void DespawnNetworkObject(NetworkObject networkObject, DespawnType despawnType)
    {
        networkObject.ReturnsToPool &= despawnType == DespawnType.Pool;
        NetworkManager.Instance!.Objects.Despawn(networkObject.Object);
    }
}
