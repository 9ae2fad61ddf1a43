using Borvane.Client.Ui.Pictures;
using Borvane.Game.Core;

namespace Borvane.Client.Inventory;

/// <summary>An item as a screen shows it: what it is, and how much of it. It can be used for one item after the other.</summary>
public class InventoryItemViewModel
{
    private const double SecondsBetweenClicks = 1;

    /// <summary>How the words on a cell read.</summary>
    public enum QuantityFormat
    {
        None = 0,
        XPrefix = 1,
        ReplaceWithPercentage = 2,
        QuantityOverTargetQuantity = 3,
        TargetQuantityOverQuantity = 4,
        QuantityToTargetQuantity = 5,
    }

    /// <summary>None for one that is only talked about.</summary>
    public InventoryItem? Item { get; private set; }

    public ItemData? ItemData { get; private set; }

    public QuantityFormat ItemQuantityFormat { get; private set; }

    public long Quantity { get; private set; }

    public uint TargetQuantity { get; private set; }

    /// <summary>0 for none.</summary>
    public float Percentage { get; private set; }

    /// <summary>A recipe that is still there after it was used.</summary>
    public bool IsInfinite { get; private set; }

    /// <summary>The rarity in whose colours it lies.</summary>
    public Rarity Background { get; private set; }

    public virtual ScreenPicture? Icon => ItemData is null ? null : ItemPictures.Find(ItemData);

    /// <summary>Keys, gamepad or a press have come to its cell.</summary>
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

    /// <summary>Whoever subscribes to a cell ends that before he gives it back.</summary>
    public IDisposable SetOnSelected(Action<InventoryItemViewModel> handler) => SelectCommand.Subscribe(this, _ => handler(this));

    /// <inheritdoc cref="SetOnSelected"/>
    public IDisposable SetOnClicked(Action<InventoryItemViewModel> handler) => Clicks.Subscribe(this, _ => handler(this));

    /// <summary>Each click begins something that may go on beside what the others began.</summary>
    public IDisposable SetOnClicked(Func<IObservable<Unit>> handler) => Clicks.SelectMany(_ => handler()).Subscribe(this, static _ => { });

    /// <summary>Nobody means two clicks that follow this fast.</summary>
    private IObservable<Unit> Clicks => ClickCommand.ThrottleFirst(SecondsBetweenClicks);
}
