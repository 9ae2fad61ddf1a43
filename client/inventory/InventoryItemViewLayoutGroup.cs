using Borvane.Client.Crafting;
using Borvane.Client.Ui;
using Borvane.Protocol.Assets;

namespace Borvane.Client.Inventory;

/// <summary>The size of the cells while their number is between two values, which are included.</summary>
public readonly record struct LayoutElementSetting(int Min, int Max, Vector2 PreferredSize);

/// <summary>Shows a few items side by side, in smaller cells if there are many. A component of their row or grid.</summary>
public sealed class InventoryItemViewLayoutGroup : Component, IDisposable
{
    private readonly List<InventoryItemView> inventoryItemViewInstances = [];
    private SceneComponentPool<InventoryItemView>? pool;

    /// <summary>The details that each cell shows or hides.</summary>
    [Flags]
    public enum ItemViewOptions
    {
        ButtonEnabled = 1,
        CheckmarkEnabled = 2,
        StatusIconEnabled = 4,
        BackgroundDisabled = 8,
        LevelEnabled = 16,
        UpgradeEnabled = 32,
        HideQuantity = 64,
        BoostEnabled = 128,
    }

    /// <summary>Makes a cell in the widget that it is given.</summary>
    public Func<Widget, InventoryItemView> Make { get; init; } = into => into.AddItemView();

    /// <summary>The first one that fits the number of cells is used. Without one, cells keep their size.</summary>
    public IReadOnlyList<LayoutElementSetting> LayoutElementSettings { get; init; } = [];

    /// <summary>Items of these kinds are left out.</summary>
    public IReadOnlyList<CollectionType> IgnoreItemTypes { get; init; } = [];

    public IReadOnlyList<InventoryItemView> Views => inventoryItemViewInstances;

    private Widget Place => Object.Get<Widget>()!;

    /// <summary>Shows other items, or none.</summary>
    public void UpdateInstances(IReadOnlyList<InventoryItemViewModel>? cells, ItemViewOptions options)
    {
        Dispose();
        if (cells is null)
            return;

        foreach (var cell in cells)
        {
            if (!IgnoreItemTypes.Contains(cell.ItemData!.ItemCollection.CollectionType))
                Add(cell, options);
        }

        foreach (var setting in LayoutElementSettings)
        {
            if (cells.Count < setting.Min || cells.Count > setting.Max)
                continue;

            SetSize(setting.PreferredSize);
            break;
        }
    }

    /// <summary>Removes all cells. The group can be filled again.</summary>
    public void Dispose()
    {
        foreach (var view in inventoryItemViewInstances)
            pool!.Release(view);

        inventoryItemViewInstances.Clear();
    }

    private void Add(InventoryItemViewModel cell, ItemViewOptions options)
    {
        pool ??= new(_ => Make(Place), Object);
        var view = pool.Get();
        view.Object.MoveAmongSiblings(Object.Children.Count - 1);
        inventoryItemViewInstances.Add(view);
        view.UpdateView(cell);
        view.SetButtonEnabled(options.HasFlag(ItemViewOptions.ButtonEnabled));
        view.SetStatusIconEnabled(options.HasFlag(ItemViewOptions.StatusIconEnabled));
        view.SetBackgroundDisabled(options.HasFlag(ItemViewOptions.BackgroundDisabled));
        view.SetLevelEnabled(options.HasFlag(ItemViewOptions.LevelEnabled));
        view.SetShowUpgrade(options.HasFlag(ItemViewOptions.UpgradeEnabled));
        view.SetHideQuantity(options.HasFlag(ItemViewOptions.HideQuantity));
        view.SetBoostEnabled(options.HasFlag(ItemViewOptions.BoostEnabled));
        if (view is CraftingMaterialView material)
            material.CheckmarkEnabled.Value = options.HasFlag(ItemViewOptions.CheckmarkEnabled);
    }

    private void SetSize(Vector2 size)
    {
        if (Place is Grid grid)
            grid.Cell = size;

        foreach (var view in inventoryItemViewInstances)
            view.Cell.Size = size;
    }
}
