using System.Reactive.Disposables;
using Borvane.Engine;
using WQZ.Utility.AssetSystem;

namespace WQZ.Utility.Pool;

/// <summary>
/// Lends objects that are created during loading, so that none has to be created during play. Idle objects are children of this
/// component's object.
/// </summary>
public sealed partial class PoolManager : Singleton<PoolManager>
{
    public const int DEFAULT_POOL_COUNT = 1;

    private readonly List<PoolItem> poolableObjects;
    private readonly List<ItemToPool> ignoreList;
    private readonly List<PooledSceneObject> instances = [];
    private readonly Dictionary<string, AssetObjectReference> assetReferenceTable = [];
    private readonly ReactiveProperty<bool> isReady = new(false);
    private readonly CompositeDisposable disposables = [];
    private int maxPoolSize = 10;

    public PoolManager()
        : this([])
    {
    }

    public PoolManager(IEnumerable<PoolItem> poolableObjects, IEnumerable<ItemToPool>? ignoreList = null)
    {
        this.poolableObjects = [.. poolableObjects];
        this.ignoreList = [.. ignoreList ?? []];
    }

    /// <summary>True from the end of a fill to the next clean-up.</summary>
    public IReadOnlyReactiveProperty<bool> IsReady => isReady;

    public IReadOnlyList<PoolItem> PoolableObjects => poolableObjects;

    public IReadOnlyList<ItemToPool> IgnoreList => ignoreList;

    /// <summary>The pools by the names of their templates.</summary>
    public Dictionary<string, ObjectPool<PooledSceneObject>> Pool { get; } = [];

    /// <summary>
    /// Returns a pooled object of the template, at the origin of its parent or of the world. Null when there is no pool for it.
    /// </summary>
    public PooledSceneObject? Spawn(Template template, SceneObject? parent = null) => Spawn(template.Name, parent);

    /// <inheritdoc cref="Spawn(Template, SceneObject?)"/>
    public PooledSceneObject? Spawn(string id, SceneObject? parent = null)
    {
        if (!isReady.Value || !Pool.TryGetValue(id, out var pool))
            return null;

        var spawned = pool.Get();
        spawned.Position = Vector3.Zero;
        spawned.Rotation = Quaternion.Identity;
        if (parent is { IsDestroyed: false })
            spawned.Object.SetParent(parent, ParentMode.ToOrigin);

        return spawned;
    }

    /// <inheritdoc cref="Spawn(Template, SceneObject?)"/>
    public PooledSceneObject? SpawnWithAssetGuid(string guid, SceneObject? parent = null) =>
        GetAsset(guid)?.LoadedObject is { } template ? Spawn(template, parent) : null;

    /// <summary>Returns the reference with which a template was added. Null while the pools are not ready.</summary>
    public AssetObjectReference? GetAsset(string guid) => isReady.Value ? assetReferenceTable.GetValueOrDefault(guid) : null;

    public bool IsInPool(SceneObject sceneObject) => IsInPool(sceneObject.Name);

    public bool IsInPool(string id) => isReady.Value && Pool.ContainsKey(id);

    /// <summary>Returns all objects in use to their pools.</summary>
    public void ReleasePooledObject()
    {
        if (isReady.Value)
            ReleaseAll();
    }

    /// <summary>Adds an item, which gets its pool at the next fill of its group.</summary>
    public void AddPoolItem(PoolItem item) => poolableObjects.Add(item);

    /// <summary>Adds a pool for a template that is loaded already.</summary>
    public void AddLoadedPoolItem(PoolItem item)
    {
        var reference = item.AssetReference;
        if (assetReferenceTable.ContainsKey(reference.AssetGUID))
            return;

        if (reference.LoadedObject is null)
        {
            Log.Error("Unable to add unloaded asset to PoolManager's assetReferenceTable", this);
            return;
        }

        assetReferenceTable.Add(reference.AssetGUID, reference);
        CreateObjectsPool(item);
    }

    /// <summary>Makes the item's pool, if there is none yet.</summary>
    public void CreateObjectsPool(PoolItem item) => PoolOf(item);

    internal void SetMaxPoolSize(int size) => maxPoolSize = size;

    internal void Enlist(PooledSceneObject instance) => instances.Add(instance);

    internal void Delist(PooledSceneObject instance) => instances.Remove(instance);

    protected override void CleanUp()
    {
        base.CleanUp();
        CleanupPool();
    }

    protected override void Destroyed()
    {
        base.Destroyed();
        disposables.Dispose();
    }

    private ObjectPool<PooledSceneObject> PoolOf(PoolItem item)
    {
        var template = item.AssetReference.LoadedObject
            ?? throw new InvalidOperationException($"AssetReference {item.AssetReference.AssetGUID} not loaded yet.");
        if (!Pool.TryGetValue(template.Name, out var pool))
        {
            pool = new(() => CreatePooledItem(template), OnGetFromPool, OnReleaseToPool, OnDestroyPoolObject, true, item.PoolCount, maxPoolSize);
            Pool.Add(template.Name, pool);
        }

        return pool;
    }

    private PooledSceneObject CreatePooledItem(Template template)
    {
        var made = World.Instantiate(template, parent: Object).Add(new PooledSceneObject());
        made.Initialize(this, template.Name);
        return made;
    }

    private void OnGetFromPool(PooledSceneObject instance) => instance.SetActive(true);

    private void OnReleaseToPool(PooledSceneObject instance)
    {
        instance.SetActive(false);
        if (!IsDestroyed && instance.Object.Parent != Object)
            instance.Object.SetParent(Object, ParentMode.KeepLocal);
    }

    private void OnDestroyPoolObject(PooledSceneObject instance)
    {
        if (!instance.IsDestroyed)
            instance.Object.Destroy();
    }

    private void ReleaseAll()
    {
        foreach (var instance in instances.ToArray())
            instance.OnRelease();
    }
}
