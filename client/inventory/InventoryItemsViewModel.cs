using Borvane.Client.Services;

namespace Borvane.Client.Inventory;

/// <summary>A list of items, with cells from a pool.</summary>
public abstract class InventoryItemsViewModel : IDisposable
{
    protected ObjectPool<InventoryItemViewModel> InventoryItemViewModelPool { get; } = ServiceLocator.Resolve<ObjectPool<InventoryItemViewModel>>();

    protected IInventoryRepository InventoryRepository { get; } = ServiceLocator.Resolve<IInventoryRepository>();

    protected IItemRarityClientRepository ItemRarityClientRepository { get; } = ServiceLocator.Resolve<IItemRarityClientRepository>();

    protected ReactiveProperty<IReadOnlyList<InventoryItemViewModel>?> ItemViewModels { get; } = new();

    /// <summary>Null before the first list and after disposal.</summary>
    public IReadOnlyReactiveProperty<IReadOnlyList<InventoryItemViewModel>?> InventoryItemViewModels => ItemViewModels;

    /// <summary>Returns all cells to the pool. The caller then has to replace the list.</summary>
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

    /// <summary>Keeps the list up to date until the group is disposed.</summary>
    public abstract void Activate(CompositeDisposable disposables);
}
