using Borvane.Game.Combat;

namespace Borvane.Game.Items;

/// <summary>Puts things to pick up into a match.</summary>
public abstract class CollectibleSpawner : NetworkComponent
{
    /// <summary>What a weapon lies around as; none when it can't.</summary>
    public abstract CollectibleData? GetWeaponCollectible(WeaponAbilityScriptableObject weapon);

    public abstract void DoSpawnCollectible(
        CollectibleData collectible, Vector3 startPosition, Vector3 targetPosition, bool isFromSpawner, string analyticsLocation);
}
