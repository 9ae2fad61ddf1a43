using Borvane.Game.Character;
using Borvane.Game.Combat;

namespace Borvane.Game.Match;

/// <summary>Counts on the server what happens in a match.</summary>
public abstract class ServerAnalyticService
{
    public abstract void StartMatch();

    /// <summary>Also comes for a match that never began.</summary>
    public abstract void EndMatch();

    /// <summary>Whoever is still alive at the end never lost his weapon.</summary>
    public abstract void RecordLastHeldWeapon(PlayerEntity playerEntity);

    public abstract void IncreaseAbilityUsedCount(PlayerEntity playerEntity, AbilityType abilityType);

    public abstract void RegisterDamageEvent(DamageEventContext context);

    /// <summary>Tells of a death with the blow that caused it.</summary>
    public abstract void RegisterKillEvent(DamageEventContext context);

    /// <summary>Somebody has let a shot through.</summary>
    public abstract void RegisterEvadeProjectileEvent(PlayerEntity playerEntity);

    /// <summary>A kind of pick-up that this match can have.</summary>
    public abstract void RegisterCollectible(string collectible);

    public abstract void CollectibleSpawn(string collectible, string location);

    public abstract void CollectibleCollected(string collectible, string location);
}
