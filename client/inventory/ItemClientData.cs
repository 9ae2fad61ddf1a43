using Borvane.Game.Core;

namespace Borvane.Client.Inventory;

/// <summary>What the screens say about an item besides its own name and description.</summary>
public class ItemClientData : DataAsset
{
    [Stored]
    private ItemId itemId = null!;

    /// <summary>The term that tells where it comes from.</summary>
    [Stored]
    private string itemSourceLocalizationKey = "";

    public ItemId ItemId => itemId;

    public string ItemSourceLocalizationKey => itemSourceLocalizationKey;
}

/// <summary>An item that is revealed with texts of its own.</summary>
public sealed class RewardsRevealItemClientData : ItemClientData
{
    [Stored]
    private bool showRarity;

    /// <summary>None hides the title.</summary>
    [Stored]
    private string? titleLocalizationKey;

    /// <summary>None hides the body.</summary>
    [Stored]
    private string? bodyLocalizationKey;

    public bool ShowRarity => showRarity;

    public string? TitleLocalizationKey => titleLocalizationKey;

    public string? BodyLocalizationKey => bodyLocalizationKey;
}

/// <summary>A crate as it looks before and after it is opened; pictures go by name.</summary>
public sealed class SupplyCrateItemClientData : ItemClientData
{
    [Stored]
    private string? crateClosedVisual;

    [Stored]
    private string? crateOpenedVisual;

    public string? CrateClosedVisual => crateClosedVisual;

    public string? CrateOpenedVisual => crateOpenedVisual;
}

public interface IItemClientRepository : IReadOnlyDictionary<ItemId, ItemClientData>;

/// <summary>What the screens say about items, for those that need it.</summary>
public sealed class ItemClientRepository : ScriptableRepository<ItemId, ItemClientData>, IItemClientRepository
{
    protected override void InitDictionary() => dictionary = items.ToDictionary(item => item.ItemId);
}
