using Borvane.Game.Abilities;
using Borvane.Protocol.Assets;

namespace Borvane.Game.Core;

/// <summary>A gadget, a perk, a hero ability or a support ability as something to own.</summary>
public sealed class AbilityItemData : ItemData
{
    [Stored]
    public AbilityId AbilityId { get; private set; } = null!;

    [Stored]
    public AbilityType AbilityType { get; private set; }

    [Stored]
    public uint AbilityLevel { get; private set; } = 1;

    [Stored]
    private ItemQuantity[] equipCost = [];

    [Stored]
    private ItemQuantity[] unequipCost = [];

    public IReadOnlyList<ItemQuantity> EquipCost => equipCost;

    public IReadOnlyList<ItemQuantity> UnequipCost => unequipCost;
}
