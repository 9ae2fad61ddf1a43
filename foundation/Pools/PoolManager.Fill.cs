using System.Reactive;
using System.Reactive.Linq;
using Borvane.Engine;
using WQZ.Utility.AssetSystem;

namespace WQZ.Utility.Pool;

/// <content>Filling the pools while something loads, and emptying them.</content>
public sealed partial class PoolManager
{
    private bool isLoading;

    /// <summary>
    /// Loads the templates of some groups and creates their pools. <see cref="PoolItem.PoolCount"/> objects are created in advance for
    /// items with <see cref="PoolItem.ForceLoad"/>, and that number times the given one for the templates in
    /// <paramref name="assetsToLoad"/>. <paramref name="subAssetsToLoad"/> does the same for templates that those need in turn, under
    /// names that contain theirs.
    /// </summary>
    public void InstantiatePool(
        PoolGroup poolGroup = PoolGroup.All,
        IReadOnlyDictionary<string, int>? assetsToLoad = null,
        IReadOnlyDictionary<string, int>? subAssetsToLoad = null)
    {
        Log.Info($"Instantiating pool. Pool isReady: {isReady.Value}");
        if (isReady.Value)
            return;

        if (isLoading)
        {
            Log.Warning($"The pools are already being filled: {poolGroup} is ignored until they are cleaned up.", this);
            return;
        }

        var items = poolableObjects.FindAll(item => IsItemInPoolGroup(poolGroup, item));
        assetReferenceTable.Clear();
        foreach (var item in items)
            assetReferenceTable.Add(item.AssetReference.AssetGUID, item.AssetReference);

        isLoading = true;
        disposables.Add(items.Select(Load).Merge().Subscribe(static _ => { }, Fill));

        void Fill()
        {
            Log.Info("Ready to instantiate");
            // An item that fails must not keep the others from being ready.
            foreach (var item in items)
                Log.Guard(() => InstantiateFromAssetReference(item, assetsToLoad, subAssetsToLoad), this);

            ReleaseAll();
            isLoading = false;
            Log.Info("Pool is ready");
            isReady.Value = true;
        }
    }

    /// <summary>Takes back and destroys every object, and releases the templates. Stops a fill that is still running.</summary>
    public void CleanupPool(bool garbageCollect = true)
    {
        if (!isLoading && !isReady.Value)
            return;

        foreach (var instance in instances.ToArray())
            instance.OnCleanup();

        foreach (var pool in Pool.Values)
            pool.Clear();

        Pool.Clear();
        foreach (var item in poolableObjects)
            item.AssetReference.ReleaseAsset();

        disposables.Clear();
        isLoading = false;
        isReady.Value = false;
        Log.Info($"Releasing Pool. Pool isReady: {isReady.Value}");
        instances.Clear();
        if (garbageCollect)
            GC.Collect();
    }

    private static bool IsItemInPoolGroup(PoolGroup poolGroup, PoolItem item) => (poolGroup & item.PoolGroup) > 0;

    private IObservable<Unit> Load(PoolItem item) => item.AssetReference.LoadObservable()
        .AsUnit()
        .Catch((Exception error) =>
        {
            Log.Exception(error, this);
            item.AssetReference.ReleaseAsset();
            return Observable.Empty<Unit>();
        });

    private void InstantiateFromAssetReference(
        PoolItem item,
        IReadOnlyDictionary<string, int>? assetsToLoad,
        IReadOnlyDictionary<string, int>? subAssetsToLoad)
    {
        CreateObjectsPool(item);
        if (item.ForceLoad)
        {
            InitializeObjectsPool(item, item.PoolCount);
            return;
        }

        var name = item.AssetReference.LoadedObject!.Name;
        var multiplier = 1;
        if (assetsToLoad is not null)
        {
            multiplier = assetsToLoad.GetValueOrDefault(name) * item.PoolCount;
            InitializeObjectsPool(item, multiplier);
        }

        if (subAssetsToLoad is null || multiplier < 1)
            return;

        foreach (var (key, count) in subAssetsToLoad)
        {
            if (key.Contains(name) && poolableObjects.Find(other => other.AssetReference.LoadedObject?.Name == key) is { } found)
                InitializeObjectsPool(found, multiplier * count * found.PoolCount);
        }
    }

    /// <summary>Takes objects out, so that the pool creates them. They go back at the end of the fill.</summary>
    private void InitializeObjectsPool(PoolItem item, int count)
    {
        var pool = PoolOf(item);
        for (var i = 0; i < count; i++)
            pool.Get();
    }
}
