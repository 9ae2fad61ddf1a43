using Borvane.Game.Core;

namespace Borvane.Client.Inventory;

/// <summary>How a rarity looks and reads.</summary>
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

/// <summary>How each rarity looks and reads.</summary>
public sealed class ItemRarityClientRepository : ScriptableRepository<Rarity, ItemRarityClient>, IItemRarityClientRepository
{
    protected override void InitDictionary() => dictionary = items.ToDictionary(rarity => rarity.ItemRarity);
}
