using Borvane.Client.Ui.Pictures;
using Borvane.Game.Core;

namespace Borvane.Client.Inventory;

/// <summary>An item and its quantity, as a screen shows them. It can be reused for another item.</summary>
public class InventoryItemViewModel
{
    private const double SecondsBetweenClicks = 1;

    /// <summary>The formats of the quantity on a cell.</summary>
    public enum QuantityFormat
    {
        None = 0,
        XPrefix = 1,
        ReplaceWithPercentage = 2,
        QuantityOverTargetQuantity = 3,
        TargetQuantityOverQuantity = 4,
        QuantityToTargetQuantity = 5,
    }

    /// <summary>Null for an item that the player need not own, such as a possible reward.</summary>
    public InventoryItem? Item { get; private set; }

    public ItemData? ItemData { get; private set; }

    public QuantityFormat ItemQuantityFormat { get; private set; }

    public long Quantity { get; private set; }

    public uint TargetQuantity { get; private set; }

    /// <summary>0 for none.</summary>
    public float Percentage { get; private set; }

    /// <summary>Whether it is a recipe that isn't used up by crafting.</summary>
    public bool IsInfinite { get; private set; }

    /// <summary>The rarity that gives the cell its colours.</summary>
    public Rarity Background { get; private set; }

    public virtual ScreenPicture? Icon => ItemData is null ? null : ItemPictures.Find(ItemData);

    /// <summary>Executed when keys, gamepad or a press select its cell.</summary>
    public ReactiveCommand SelectCommand { get; } = new();

    public ReactiveCommand ClickCommand { get; } = new();

    public virtual void SetItem(
        InventoryItem? item,
        ItemData itemData,
        QuantityFormat format,
        uint quantity,
        uint targetQuantity,
        float percentage,
        IItemRarityClientRepository rarityRepository)
    {
        Item = item;
        ItemData = itemData;
        ItemQuantityFormat = format;
        Quantity = quantity;
        TargetQuantity = targetQuantity;
        Percentage = percentage;
        IsInfinite = itemData is BlueprintData blueprint && !blueprint.Requirements.Any(requirement => requirement.ItemData == itemData);
        if (rarityRepository.TryGetValue(itemData.Rarity, out var rarity))
            Background = rarity.ItemRarity;
    }

    public void SetQuantity(long quantity) => Quantity = quantity;

    public void SetTargetQuantity(uint targetQuantity) => TargetQuantity = targetQuantity;

    /// <summary>
    /// Calls a handler when the cell is selected. Dispose the subscription before returning the cell to its pool.
    /// </summary>
    public IDisposable SetOnSelected(Action<InventoryItemViewModel> handler) => SelectCommand.Subscribe(this, _ => handler(this));

    /// <inheritdoc cref="SetOnSelected"/>
    public IDisposable SetOnClicked(Action<InventoryItemViewModel> handler) => Clicks.Subscribe(this, _ => handler(this));

    /// <summary>Starts a stream at each click. It runs even if those of earlier clicks have not ended.</summary>
    public IDisposable SetOnClicked(Func<IObservable<Unit>> handler) => Clicks.SelectMany(_ => handler()).Subscribe(this, static _ => { });

    /// <summary>A second click that follows this fast isn't intended.</summary>
    private IObservable<Unit> Clicks => ClickCommand.ThrottleFirst(SecondsBetweenClicks);
}
