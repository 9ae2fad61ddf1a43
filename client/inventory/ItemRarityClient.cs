using Borvane.Game.Core;

namespace Borvane.Client.Inventory;

/// <summary>The name and colours of a rarity.</summary>
public sealed class ItemRarityClient : DataAsset
{
    [Stored]
    public Rarity ItemRarity { get; private set; }

    [Stored]
    public Color TextColor { get; private set; } = Color.White;

    /// <summary>The name of the picture behind an item.</summary>
    [Stored]
    public string? ItemBackground { get; private set; }

    [Stored]
    public string LocalizationKey { get; private set; } = "";
}

public interface IItemRarityClientRepository : IReadOnlyDictionary<Rarity, ItemRarityClient>;

/// <summary>The names and colours of all rarities.</summary>
public sealed class ItemRarityClientRepository : ScriptableRepository<Rarity, ItemRarityClient>, IItemRarityClientRepository
{
    protected override void InitDictionary() => dictionary = items.ToDictionary(rarity => rarity.ItemRarity);
}
