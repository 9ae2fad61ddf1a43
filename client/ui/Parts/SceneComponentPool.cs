namespace Borvane.Client.Ui;

/// <summary>Rows that come and go, all made alike and kept below one object: what is given back is taken again first.</summary>
public sealed class SceneComponentPool<T>
    where T : Component
{
    private readonly ObjectPool<T> pool;

    /// <param name="make">Builds one below the parent.</param>
    /// <param name="destroyed">Hears of those that are not kept.</param>
    /// <param name="collectionCheck">Whether giving something back twice is an error.</param>
    public SceneComponentPool(Func<SceneObject, T> make, SceneObject parent, Action<T>? destroyed = null, bool collectionCheck = true, int defaultCapacity = 5, int maximumSize = 10000) =>
        pool = new(
            () =>
            {
                var made = make(parent);
                made.Object.IsActive = false;
                return made;
            },
            taken =>
            {
                taken.Object.IsActive = true;
                taken.Object.SetParent(parent, ParentMode.KeepLocal);
            },
            returned => returned.Object.IsActive = false,
            destroyed,
            collectionCheck,
            defaultCapacity,
            maximumSize);

    public T Get() => pool.Get();

    public void Release(T item) => pool.Release(item);
}
