using Borvane.Game.Core;

namespace Borvane.Client.Inventory;

/// <summary>How a rarity looks and reads.</summary>
public sealed class ItemRarityClient : DataAsset
{
    [Stored]
    private Rarity itemRarity;

    [Stored]
    private Color textColor = Color.White;

    /// <summary>The name of the picture behind an item.</summary>
    [Stored]
    private string? itemBackground;

    [Stored]
    private string localizationKey = "";

    public Rarity ItemRarity => itemRarity;

    public Color TextColor => textColor;

    public string? ItemBackground => itemBackground;

    public string LocalizationKey => localizationKey;
}

public interface IItemRarityClientRepository : IReadOnlyDictionary<Rarity, ItemRarityClient>;

/// <summary>How each rarity looks and reads.</summary>
public sealed class ItemRarityClientRepository : ScriptableRepository<Rarity, ItemRarityClient>, IItemRarityClientRepository
{
    protected override void InitDictionary() => dictionary = items.ToDictionary(rarity => rarity.ItemRarity);
}
