using Borvane.Game.Abilities;
using Borvane.Protocol.Assets;

namespace Borvane.Game.Core;

/// <summary>A gadget, a perk, a hero ability or a support ability as something to own.</summary>
public sealed class AbilityItemData : ItemData
{
    [Stored]
    private AbilityId abilityId = null!;

    [Stored]
    private AbilityType abilityType;

    [Stored]
    private uint abilityLevel = 1;

    [Stored]
    private ItemQuantity[] equipCost = [];

    [Stored]
    private ItemQuantity[] unequipCost = [];

    public AbilityId AbilityId => abilityId;

    public AbilityType AbilityType => abilityType;

    public uint AbilityLevel => abilityLevel;

    public IReadOnlyList<ItemQuantity> EquipCost => equipCost;

    public IReadOnlyList<ItemQuantity> UnequipCost => unequipCost;
}
