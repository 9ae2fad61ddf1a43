using Borvane.Game.Abilities;
using Borvane.Protocol.Assets;

namespace Borvane.Game.Core;

/// <summary>A recipe or a crate: what it takes, what comes out, and how likely.</summary>
public sealed class BlueprintData : ItemData
{
    [Stored]
    private ItemQuantity[] requirements = [];

    [Stored]
    private ItemQuantity[] results = [];

    [Stored]
    private ItemQuantity[] failResults = [];

    [Stored]
    private ItemData[] successRateModifierItems = [];

    /// <summary>In percent.</summary>
    [Stored]
    public float SuccessRate { get; private set; }

    /// <summary>In percent. Added items can't raise the success rate above it.</summary>
    [Stored]
    public float CappedSuccessRate { get; private set; }

    [Stored]
    public RecipeType RecipeType { get; private set; }

    public IReadOnlyList<ItemQuantity> Requirements => requirements;

    public IReadOnlyList<ItemQuantity> Results => results;

    public IReadOnlyList<ItemQuantity> FailResults => failResults;

    /// <summary>Items that raise the success rate when they are added.</summary>
    public IReadOnlyList<ItemData> SuccessRateModifierItems => successRateModifierItems;

    /// <summary>The first currency among the requirements.</summary>
    public bool TryGetCurrency(out ItemQuantity currency)
    {
        var index = requirements.FindIndex(requirement => requirement.ItemData.ItemCollection.CollectionType == CollectionType.Currency);
        currency = index < 0 ? default : requirements[index];
        return index >= 0;
    }
}
