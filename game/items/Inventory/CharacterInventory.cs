using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Core;

namespace Borvane.Game.Items;

/// <summary>
/// The weapons that a character carries in numbered slots, one of them in its hands. Only the server changes them. A weapon keeps
/// its ammunition while another one is in the hands.
/// </summary>
public sealed class CharacterInventory : NetworkComponent
{
    private const float COLLECTIBLE_DROP_RADIUS = 1.5f;
    private const float SendInterval = 0.1f;

    private readonly SyncDictionary<int, WeaponAbilityScriptableObject?> inventory = new(SendInterval);
    private readonly ReactivePropertySync<int> selectedSlotIndex = new(0, SendInterval);
    private readonly NetworkCall<int> swapToSlot = new(CallKind.Server);
    private readonly NetworkCall<int> equipFromSlot = new(CallKind.Server);
    private readonly NetworkCall<int> askOwnerToEquip = new(CallKind.Target);
    private readonly Dictionary<int, WeaponAbilitySpec?> inventorySpec = [];
    private readonly HashSet<int> pendingAmmoSlotReset = [];
    private PlayerEntity playerEntity = null!;

    public required InventoryConfig InventoryConfig { get; init; }

    public required AttributeScriptableObject AmmoAttribute { get; init; }

    public WeaponAbilityScriptableObject? StartingWeapon { get; init; }

    /// <summary>Applied whenever a weapon is picked up.</summary>
    public required GameplayEffectScriptableObject PickUpWeaponEffect { get; init; }

    /// <summary>Characters with this tag can't change weapons.</summary>
    public required GameplayTag DisableWeaponSwapTag { get; init; }

    /// <summary>The weapons by slot number, from 1. Empty slots contain null.</summary>
    public SyncDictionary<int, WeaponAbilityScriptableObject?> Inventory => inventory;

    /// <summary>0 while none is selected.</summary>
    public IReadOnlyReactiveProperty<int> CurrentSelectedSlotIndex => selectedSlotIndex;

    /// <summary>On the owner: the slot that the server last asked it to select; -1 for none.</summary>
    public int ClientSwapSlot { get; set; } = -1;

    /// <summary>On the server: makes the slots and puts the starting weapon into the first.</summary>
    public void ServerInitialize()
    {
        if (!IsServer)
            return;

        for (var slot = inventory.Count + 1; slot <= GetTotalInventorySlot(); slot++)
        {
            inventory[slot] = null;
            inventorySpec[slot] = null;
        }

        if (!IsInventorySlotAvailable(out var free))
        {
            Log.Error("@@ => [CharacterInventory] Fail To Get Empty Inventory Slot At Start", this);
            return;
        }

        if (StartingWeapon is not { } weapon)
        {
            Log.Error("@@ => [AddWeaponToInventoryOnStart] Missing Starting Weapon", this);
            return;
        }

        UpdateInventorySlot(weapon, free);
        pendingAmmoSlotReset.Add(free);
        if (!HasOwner)
            SwapToSlot(free);
    }

    /// <summary>On the owner: asks for the starting weapon.</summary>
    public void ClientInitialize()
    {
        if (!IsOwner)
            return;

        ServiceLocator.Register(this);
        swapToSlot.Send(1);
    }

    public void SwapToSlot(int slotIndex)
    {
        if (!IsServer)
            return;

        if (CanSwapToSlot(slotIndex))
        {
            if (slotIndex != selectedSlotIndex.Value)
                playerEntity.WeaponManager.EndReloadAbility();

            RecordAmmo();
            selectedSlotIndex.Value = slotIndex;
            if (inventorySpec.GetValueOrDefault(slotIndex) is { } spec)
                TakeUp(spec, isFull: pendingAmmoSlotReset.Contains(slotIndex));
            else
                Log.Error($"@@ => [SwapToSlot] fail to swap to {slotIndex}", this);
        }

        pendingAmmoSlotReset.Remove(slotIndex);
    }

    public bool CanSwapToSlot(int targetSlot) =>
        !playerEntity.AbilitySystemCharacter.GrantedGameplayTags.Contains(DisableWeaponSwapTag)
        && GetSlotWeaponData(targetSlot) is not null;

    /// <summary>On the server: puts a weapon into the first free slot, or replaces the selected one.</summary>
    public void OnPickupWeapon(WeaponAbilityScriptableObject pickupWeapon)
    {
        if (!IsServer)
            return;

        playerEntity.AbilitySystemCharacter.ApplyOwn(PickUpWeaponEffect);
        playerEntity.WeaponManager.EndReloadAbility();
        if (!IsInventorySlotAvailable(out var slot))
        {
            slot = selectedSlotIndex.Value;
            // If no slot is selected, there is no weapon to replace, so the new one is dropped again.
            if (slot == 0)
            {
                TrySpawnCollectible(pickupWeapon);
                return;
            }

            if (GetSlotWeaponSpec(slot) is { } replaced)
            {
                replaced.IsGivenAway = true;
                TrySpawnCollectible(replaced.WeaponAbility);
            }
        }

        UpdateInventorySlot(pickupWeapon, slot);
        RequestEquipWeaponFromSlot(slot);
    }

    public int GetTotalInventorySlot() => InventoryConfig.TotalInventorySlots;

    public bool IsInventorySlotAvailable(out int slot) => TryFindSlot(null, out slot);

    public WeaponAbilityScriptableObject? GetSlotWeaponData(int slot) =>
        inventory.TryGetValue(slot, out var weapon) ? weapon : null;

    /// <summary>On the server: the weapon in a slot, with its current state.</summary>
    public WeaponAbilitySpec? GetSlotWeaponSpec(int slot) => inventorySpec.GetValueOrDefault(slot);

    public WeaponAbilityScriptableObject? GetSelectedWeaponData() => GetSlotWeaponData(selectedSlotIndex.Value);

    /// <summary>The weapon of the first slot that is not selected, even if that is empty.</summary>
    public WeaponAbilityScriptableObject? GetFirstUnselectedWeaponData()
    {
        foreach (var (number, weapon) in inventory)
        {
            if (number != selectedSlotIndex.Value)
                return weapon;
        }

        return null;
    }

    public bool HasAbility(WeaponAbilityScriptableObject weaponAbility) => TryFindSlot(weaponAbility, out _);

    /// <summary>Finds the first slot that holds the given weapon; null finds an empty one.</summary>
    public bool TryFindSlot(WeaponAbilityScriptableObject? weapon, out int slot)
    {
        foreach (var (number, held) in inventory)
        {
            if (!ReferenceEquals(held, weapon))
                continue;

            slot = number;
            return true;
        }

        slot = 0;
        return false;
    }

    public List<WeaponAbilityScriptableObject?> GetAllItemsInInventory() => [.. inventory.Values];

    protected override void Register(NetworkMembers members) => members
        .Add(inventory, selectedSlotIndex)
        .Add(swapToSlot, SwapToSlot)
        .Add(equipFromSlot, SwapToSlot)
        .Add(askOwnerToEquip, slot => ClientSwapSlot = slot);

    protected override void Created() => playerEntity = Get<PlayerEntity>()!;

    protected override void ClientStopped() => ServiceLocator.Unregister(this);

    protected override void NetworkStopped()
    {
        inventorySpec.Clear();
        pendingAmmoSlotReset.Clear();
        ClientSwapSlot = -1;
    }

    private void TakeUp(WeaponAbilitySpec spec, bool isFull)
    {
        playerEntity.WeaponManager.EquipWeapon(spec);
        // Read after equipping, because the weapon's own effects set the size of its magazine.
        var clip = isFull ? spec.MaxAmmo : spec.CurrentAmmoInClip;
        playerEntity.AttributeComponent.SetAttributeBaseValue(AmmoAttribute, clip);
    }

    private void RecordAmmo()
    {
        if (inventorySpec.GetValueOrDefault(selectedSlotIndex.Value) is { } spec
            && playerEntity.AttributeComponent.GetAttributeValue(AmmoAttribute, out var ammo))
            spec.CurrentAmmoInClip = Numbers.ToInt32(ammo.CurrentValue);
    }

    private void UpdateInventorySlot(WeaponAbilityScriptableObject weapon, int slot)
    {
        inventory[slot] = weapon;
        inventorySpec[slot] = weapon.CreateSpec(playerEntity.AbilitySystemCharacter) as WeaponAbilitySpec;
    }

    private void RequestEquipWeaponFromSlot(int slot)
    {
        if (HasOwner)
        {
            pendingAmmoSlotReset.Add(slot);
            askOwnerToEquip.Send(slot, Owner);
            return;
        }

        // A bot equips it at once, and has to reload it first.
        if (inventorySpec[slot] is { } spec)
            playerEntity.WeaponManager.EquipWeapon(spec);

        playerEntity.AttributeComponent.SetAttributeBaseValue(AmmoAttribute, 0);
    }

    private void TrySpawnCollectible(WeaponAbilityScriptableObject weaponToDrop)
    {
        if (!ServiceLocator.TryResolve<CollectibleSpawner>(out var spawner) || spawner is null)
        {
            Log.Error("@@ => [CharacterInventory] Unable to get CollectibleSpawner", this);
            return;
        }

        if (spawner.GetWeaponCollectible(weaponToDrop) is not { } collectible)
            return;

        var target = DropHelper.GetPositionOnCircle(COLLECTIBLE_DROP_RADIUS, Position, World.Random.Range(0f, MathUtility.TWO_PI));
        spawner.DoSpawnCollectible(collectible, Position, target, isFromSpawner: false, "");
    }
}
