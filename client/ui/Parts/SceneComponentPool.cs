namespace Borvane.Client.Ui;

/// <summary>Rows that come and go, all made alike and kept below one object: what is given back is taken again first.</summary>
public sealed class SceneComponentPool<T>
    where T : Component
{
    private readonly ObjectPool<T> pool;

    /// <param name="make">Builds one below the parent.</param>
    /// <param name="destroyed">Hears of those that are not kept.</param>
    /// <param name="collectionCheck">Whether giving something back twice is an error.</param>
    public SceneComponentPool(
        Func<SceneObject, T> make,
        SceneObject parent,
        Action<T>? destroyed = null,
        bool collectionCheck = true,
        int defaultCapacity = 5,
        int maximumSize = 10000) =>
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

    /// <summary>Takes or gives back the last ones until there are so many.</summary>
    public void Fit(List<T> taken, int count)
    {
        for (; taken.Count > count; taken.RemoveAt(taken.Count - 1))
            Release(taken[^1]);

        while (taken.Count < count)
            taken.Add(Get());
    }
}
