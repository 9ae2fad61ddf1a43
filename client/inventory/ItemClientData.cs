using Borvane.Game.Core;

namespace Borvane.Client.Inventory;

/// <summary>Texts and pictures for an item, besides its name and description.</summary>
public class ItemClientData : DataAsset
{
    [Stored]
    public ItemId ItemId { get; private set; } = null!;

    /// <summary>The term that says where players get the item.</summary>
    [Stored]
    public string ItemSourceLocalizationKey { get; private set; } = "";
}

/// <summary>An item that is revealed with texts of its own.</summary>
public sealed class RewardsRevealItemClientData : ItemClientData
{
    [Stored]
    public bool ShowRarity { get; private set; }

    /// <summary>Null hides the title.</summary>
    [Stored]
    public string? TitleLocalizationKey { get; private set; }

    /// <summary>Null hides the body.</summary>
    [Stored]
    public string? BodyLocalizationKey { get; private set; }
}

/// <summary>The names of a crate's pictures, closed and open.</summary>
public sealed class SupplyCrateItemClientData : ItemClientData
{
    [Stored]
    public string? CrateClosedVisual { get; private set; }

    [Stored]
    public string? CrateOpenedVisual { get; private set; }
}

public interface IItemClientRepository : IReadOnlyDictionary<ItemId, ItemClientData>;

/// <summary>The additional texts and pictures, for items that have them.</summary>
public sealed class ItemClientRepository : ScriptableRepository<ItemId, ItemClientData>, IItemClientRepository
{
    protected override void InitDictionary() => dictionary = items.ToDictionary(item => item.ItemId);
}
