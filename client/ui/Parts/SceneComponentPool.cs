namespace Borvane.Client.Ui;

/// <summary>A pool of equal components below one object, such as the rows of a list.</summary>
public sealed class SceneComponentPool<T>
    where T : Component
{
    private readonly ObjectPool<T> pool;

    /// <param name="make">Builds a component below the parent.</param>
    /// <param name="destroyed">Called for each component that the pool doesn't keep.</param>
    /// <param name="collectionCheck">Whether releasing a component twice is an error.</param>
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

    /// <summary>Takes more components, or returns the last ones, until the list has this count.</summary>
    public void Fit(List<T> taken, int count)
    {
        for (; taken.Count > count; taken.RemoveAt(taken.Count - 1))
            Release(taken[^1]);

        while (taken.Count < count)
            taken.Add(Get());
    }
}
