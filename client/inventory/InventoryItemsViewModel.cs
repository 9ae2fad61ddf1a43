using Borvane.Client.Services;

namespace Borvane.Client.Inventory;

/// <summary>A list of items whose cells are lent.</summary>
public abstract class InventoryItemsViewModel : IDisposable
{
    protected ObjectPool<InventoryItemViewModel> InventoryItemViewModelPool { get; } = ServiceLocator.Resolve<ObjectPool<InventoryItemViewModel>>();

    protected IInventoryRepository InventoryRepository { get; } = ServiceLocator.Resolve<IInventoryRepository>();

    protected IItemRarityClientRepository ItemRarityClientRepository { get; } = ServiceLocator.Resolve<IItemRarityClientRepository>();

    protected ReactiveProperty<IReadOnlyList<InventoryItemViewModel>?> ItemViewModels { get; } = new();

    /// <summary>None before the first list and after the end.</summary>
    public IReadOnlyReactiveProperty<IReadOnlyList<InventoryItemViewModel>?> InventoryItemViewModels => ItemViewModels;

    /// <summary>Gives all cells back; whoever calls it puts another list in the place of this one.</summary>
    public void ReleaseInventoryItemViewModelInstances()
    {
        foreach (var cell in ItemViewModels.Value ?? [])
            InventoryItemViewModelPool.Release(cell);
    }

    public virtual void Dispose()
    {
        ReleaseInventoryItemViewModelInstances();
        ItemViewModels.Value = null;
        GC.SuppressFinalize(this);
    }

    /// <summary>Keeps the list up to date until the group ends.</summary>
    public abstract void Activate(CompositeDisposable disposables);
}
