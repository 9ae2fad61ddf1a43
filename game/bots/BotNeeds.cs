using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using Borvane.Game.Items;

namespace Borvane.Game.Bots;

/// <summary>Finds pick-ups near a bot that it can use.</summary>
internal sealed class BotNeeds
{
    /// <summary>Metres from a pick-up within which the bot is sure to be in its reach.</summary>
    private const float Touch = 0.8f;

    private readonly PlayerEntity playerEntity;
    private readonly Predicate<Collectible> isOfUse;

    public BotNeeds(PlayerEntity playerEntity)
    {
        this.playerEntity = playerEntity;
        isOfUse = IsOfUse;
    }

    public Collectible? Find() =>
        playerEntity.BotBehaviour.TryGetNearestTemplate(ServiceLocator.Resolve<InstancesManager<Collectible>>().Instances, out var found, isOfUse)
            ? found
            : null;

    private bool IsOfUse(Collectible thing)
    {
        // A bot that is within reach of a pick-up, but isn't the one that collects it, would wait in vain.
        if (!thing.CanBeCollectedBy(playerEntity)
            || (Vector3Extension.DistanceSq(thing.Position, playerEntity.Position) < Touch * Touch
                && thing.GetCurrentCollector() != playerEntity.ServerAbilitySystemCharacter))
            return false;

        // A bot fires the weapon that it picked up last, whichever slot is selected.
        return thing.CollectibleData!.Ability is not WeaponAbilityScriptableObject weapon
            || playerEntity.CharacterInventory.IsInventorySlotAvailable(out _)
            || weapon.WeaponRarity > playerEntity.WeaponManager.WeaponRarity;
    }
}
