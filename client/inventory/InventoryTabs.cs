using Borvane.Game.Core;
using Borvane.Protocol.Assets;

namespace Borvane.Client.Inventory;

/// <summary>The orders in which a tab can show its items.</summary>
public enum SortingType
{
    RarityAscending = 0,
    RarityDescending = 1,
    LevelAscending = 2,
    LevelDescending = 3,
}

public static class SortingTypeExtensions
{
    public static bool IsAscending(this SortingType sortingType) => sortingType is SortingType.RarityAscending or SortingType.LevelAscending;
}

/// <content>Which items a tab shows, and in which order.</content>
public sealed partial class InventoryViewModel
{
    public static bool ShouldShowForTab(InventoryTab tab, ItemData? itemData) => itemData is not null && tab switch
    {
        InventoryTab.Gadgets => itemData is AbilityItemData && TypeOf(itemData) == CollectionType.Gadget,
        InventoryTab.Crafting => itemData is BlueprintData recipe
            && recipe.RecipeType is not (RecipeType.RecipeSupplyCrate or RecipeType.RecipeHeroSupplyCrate or RecipeType.RecipePerk)
            && TypeOf(itemData) is CollectionType.Blueprint or CollectionType.OffChainBlueprint,
        InventoryTab.Parts => itemData is PartsData { PartsCategory: not PartType.PartCurrency },
        InventoryTab.Crates => itemData is BlueprintData && TypeOf(itemData) is CollectionType.SupplyCrate or CollectionType.OffChainSupplyCrate,
        InventoryTab.Perks => itemData is AbilityItemData && TypeOf(itemData) == CollectionType.Perk,
        _ => true,
    };

    /// <summary>Sorts cells. By rarity, items that never run out come first in both directions.</summary>
    public static void Sort(List<InventoryItemViewModel> cells, SortingType sortType) => cells.Sort(sortType switch
    {
        Inventory.SortingType.RarityAscending => (a, b) => FirstOf(CompareEndless(a, b), CompareRarity(a, b), CompareId(a, b)),
        Inventory.SortingType.RarityDescending => (a, b) => FirstOf(CompareEndless(a, b), CompareRarity(b, a), CompareId(a, b)),
        Inventory.SortingType.LevelAscending => (a, b) => FirstOf(CompareLevel(a, b), CompareEndless(a, b), CompareRarity(b, a)),
        Inventory.SortingType.LevelDescending => (a, b) => FirstOf(CompareLevel(b, a), CompareEndless(a, b), CompareRarity(b, a)),
        _ => throw new ArgumentOutOfRangeException(nameof(sortType), sortType, "Unknown sort order."),
    });

    private static CollectionType TypeOf(ItemData item) => item.ItemCollection.CollectionType;

    private static int FirstOf(int first, int second, int third) => first != 0 ? first : second != 0 ? second : third;

    private static int CompareEndless(InventoryItemViewModel a, InventoryItemViewModel b) => b.IsInfinite.CompareTo(a.IsInfinite);

    private static int CompareRarity(InventoryItemViewModel a, InventoryItemViewModel b) => a.ItemData!.Rarity.CompareTo(b.ItemData!.Rarity);

    private static int CompareId(InventoryItemViewModel a, InventoryItemViewModel b) => string.CompareOrdinal(a.ItemData!.Id, b.ItemData!.Id);

    private static int CompareLevel(InventoryItemViewModel a, InventoryItemViewModel b) =>
        a.ItemData is AbilityItemData first && b.ItemData is AbilityItemData second
            ? FirstOf(string.CompareOrdinal(first.AbilityId.Id, second.AbilityId.Id), first.AbilityLevel.CompareTo(second.AbilityLevel), 0)
            : 0;
}
