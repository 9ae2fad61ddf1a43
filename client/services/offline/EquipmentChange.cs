using Borvane.Game.Core;
using Borvane.Protocol.Assets;
using Borvane.Protocol.Platform.Inventory;

namespace Borvane.Client.Services.Offline;

/// <summary>Computes what changes when a hero equips an item, without changing anything.</summary>
/// <param name="hero">The hero that is to equip the item.</param>
internal sealed class EquipmentChange(IInventoryRepository inventory, InventoryItem item, InventoryItem hero)
{
    /// <summary>The new counts of unequipped items.</summary>
    private readonly Dictionary<InventoryItemId, InventoryItem> bag = [];

    private readonly List<EquipmentStateChange> worn = [];

    private string Hero => hero.InventoryItemId!.Id;

    private bool IsPerk => item.ItemData!.ItemCollection.CollectionType == CollectionType.Perk;

    public EquipmentStateChangeResponse Equip(string previousHero, string currency, int quantity)
    {
        bag[item.InventoryItemId!] = inventory.UnequippedInventoryItemMap.GetValueOrDefault(item.InventoryItemId!) ?? item with { Quantity = 0 };
        if (!Pay(currency))
            return Refuse(EquipmentStatus.InsufficientCurrency);

        // An unequipped item is used first. Only if there are too few, the previous hero gives one away.
        if (bag[item.InventoryItemId!].Quantity < quantity && !string.IsNullOrEmpty(previousHero))
            TakeFrom(previousHero);

        var stock = bag[item.InventoryItemId!];
        if (quantity < 1 || stock.Quantity < quantity)
            return Refuse(EquipmentStatus.EquipFailed);

        bag[item.InventoryItemId!] = stock with { Quantity = stock.Quantity - quantity };
        var sameWorn = inventory.FindWorn(Hero, item.InventoryItemId!);
        var count = (sameWorn?.Quantity ?? 0) + quantity;
        if (!HasRoomFor(quantity, count))
            return Refuse(EquipmentStatus.InsufficientSlot);

        SwapGadget();
        Wear(Hero, sameWorn ?? item, count);
        return new()
        {
            PlayerInventory = new() { Assets = { bag.Values.Select(each => each.ToAsset()) } },
            AllPlayerEquipmentStatus = new() { PlayerEquipmentStatus = { worn } },
        };
    }

    private static EquipmentStateChangeResponse Refuse(EquipmentStatus status) => new() { Status = status };

    /// <summary>Perks share the hero's slots. Of any other item, a hero wears only one.</summary>
    private bool HasRoomFor(int added, int count)
    {
        if (!IsPerk || hero.ItemData is not CharacterItemData data)
            return count <= 1;

        var perks = inventory.EquippedInventoryItemMap.GetValueOrDefault(Hero)?.Values
            .Where(each => each.ItemData?.ItemCollection.CollectionType == CollectionType.Perk)
            .Sum(each => each.Quantity) ?? 0;
        return perks + added <= data.PerkSlotsConfig.PerkData.Count;
    }

    /// <summary>
    /// Pays for an ability. Returns false if it has no price in this currency, or if the player can't afford it.
    /// </summary>
    private bool Pay(string currency)
    {
        if (item.ItemData is not AbilityItemData { EquipCost: { Count: > 0 } costs })
            return true;

        var listed = costs.Where(cost => cost.ItemData.Id == currency).ToArray();
        if (listed is not [{ Quantity: var price }, ..])
            return false;

        if (price == 0)
            return true;

        var purse = inventory.UnequippedItems.FirstOrDefault(owned => owned.ItemData?.Id == currency && owned.Quantity >= price);
        if (purse is null)
            return false;

        bag[purse.InventoryItemId!] = purse with { Quantity = purse.Quantity - (int)price };
        return true;
    }

    private void TakeFrom(string previousHero)
    {
        if (inventory.FindWorn(previousHero, item.InventoryItemId!) is not { } other)
            return;

        var stock = bag[item.InventoryItemId!];
        bag[item.InventoryItemId!] = stock with { Quantity = stock.Quantity + 1 };
        Wear(previousHero, other, other.Quantity - 1);
    }

    /// <summary>Returns the hero's old gadget to the unequipped items, as a hero has only one.</summary>
    private void SwapGadget()
    {
        if (item.ItemData!.ItemCollection.CollectionType != CollectionType.Gadget || !inventory.EquippedInventoryItemMap.TryGetValue(Hero, out var all))
            return;

        var old = all.Values.FirstOrDefault(each => each.ItemData?.ItemCollection.CollectionType == CollectionType.Gadget);
        if (old is null)
            return;

        var id = old.InventoryItemId!;
        var inBag = bag.GetValueOrDefault(id) ?? inventory.UnequippedInventoryItemMap.GetValueOrDefault(id);
        bag[id] = old with { IsEquipped = false, HostId = null, Quantity = old.Quantity + (inBag?.Quantity ?? 0) };
        Wear(Hero, old, 0);
    }

    private void Wear(string host, InventoryItem what, int count) =>
        worn.Add(new() { EquippedAsset = what.ToAsset((uint)count), Quantity = count, HostAssetId = host });
}

internal static class WornItems
{
    public static InventoryItem? FindWorn(this IInventoryRepository inventory, string hero, InventoryItemId id) =>
        inventory.EquippedInventoryItemMap.TryGetValue(hero, out var worn) ? worn.GetValueOrDefault(id) : null;
}
