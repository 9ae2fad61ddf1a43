namespace Borvane.Engine;

/// <summary>
/// A static variable with a separate value for each world. The value is created when it is first used, and disposed with the
/// world.
/// </summary>
public sealed class WorldLocal<T>(Func<T> make)
    where T : class?
{
    private readonly int index = World.NextLocal();

    public T Value
    {
        get => (T?)World.Current.LocalAt(index) ?? (Value = make());
        set => World.Current.LocalAt(index) = value;
    }
}

public sealed partial class World
{
    private static int localCount;
    private object?[] locals = new object?[64];

    internal static int NextLocal() => Interlocked.Increment(ref localCount) - 1;

    internal ref object? LocalAt(int index)
    {
        if (index >= locals.Length)
            Array.Resize(ref locals, Math.Max(localCount, locals.Length * 2));

        return ref locals[index];
    }
}
