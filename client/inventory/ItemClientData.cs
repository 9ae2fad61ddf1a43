using Borvane.Game.Core;

namespace Borvane.Client.Inventory;

/// <summary>What the screens say about an item besides its own name and description.</summary>
public class ItemClientData : DataAsset
{
    [Stored]
    public ItemId ItemId { get; private set; } = null!;

    /// <summary>The term that tells where it comes from.</summary>
    [Stored]
    public string ItemSourceLocalizationKey { get; private set; } = "";
}

/// <summary>An item that is revealed with texts of its own.</summary>
public sealed class RewardsRevealItemClientData : ItemClientData
{
    [Stored]
    public bool ShowRarity { get; private set; }

    /// <summary>None hides the title.</summary>
    [Stored]
    public string? TitleLocalizationKey { get; private set; }

    /// <summary>None hides the body.</summary>
    [Stored]
    public string? BodyLocalizationKey { get; private set; }
}

/// <summary>A crate as it looks before and after it is opened; pictures go by name.</summary>
public sealed class SupplyCrateItemClientData : ItemClientData
{
    [Stored]
    public string? CrateClosedVisual { get; private set; }

    [Stored]
    public string? CrateOpenedVisual { get; private set; }
}

public interface IItemClientRepository : IReadOnlyDictionary<ItemId, ItemClientData>;

/// <summary>What the screens say about items, for those that need it.</summary>
public sealed class ItemClientRepository : ScriptableRepository<ItemId, ItemClientData>, IItemClientRepository
{
    protected override void InitDictionary() => dictionary = items.ToDictionary(item => item.ItemId);
}
