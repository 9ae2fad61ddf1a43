namespace Borvane.Engine;

/// <summary>A static value that each world has for itself: made when the world first asks, disposed when it ends.</summary>
public sealed class WorldLocal<T>(Func<T> make)
    where T : class
{
    private readonly int index = World.NextLocal();

    public T Value => (T)World.Current.Local(index, make);
}

public sealed partial class World
{
    private static int localCount;
    private object?[] locals = new object?[64];

    internal static int NextLocal() => Interlocked.Increment(ref localCount) - 1;

    internal object Local<T>(int index, Func<T> make)
        where T : class
    {
        if (index >= locals.Length)
            Array.Resize(ref locals, Math.Max(localCount, locals.Length * 2));

        return locals[index] ?? MakeLocal(index, make);
    }

    private object MakeLocal<T>(int index, Func<T> make)
        where T : class
    {
        // Made before it is stored: the maker may ask for other locals and move the array.
        var value = make();
        return locals[index] = value;
    }
}
