using System.Collections.Concurrent;
using System.Reflection;
using Borvane.Engine;
using Borvane.Network;

namespace Borvane.Tests;

/// <summary>Counts all objects that can be reached from a world, by type, to find memory leaks.</summary>
public sealed class Footprint
{
    private static readonly ConcurrentDictionary<Type, FieldInfo[]> Fields = new();

    private readonly HashSet<object> seen = new(ReferenceEqualityComparer.Instance);
    private readonly Queue<object> waiting = new();
    private readonly Dictionary<Type, int> counts = [];

    public Footprint(World world)
    {
        Reach(world);
        while (waiting.TryDequeue(out var next))
        {
            if (next is not Array array)
                ReachFields(next);
            else if (LeadsOn(next.GetType().GetElementType()!))
                ReachAll(array);
        }
    }

    public int CountOf<T>() => counts.GetValueOrDefault(typeof(T));

    /// <summary>Returns the types whose count has grown by at least <paramref name="atLeast"/>.</summary>
    public IReadOnlyList<string> Since(Footprint before, int atLeast) => [..
        from pair in counts
        let more = pair.Value - before.counts.GetValueOrDefault(pair.Key)
        where more >= atLeast
        orderby more descending
        select $"{more} {pair.Key.Name}"];

    private static FieldInfo[] FieldsOf(Type type) => Fields.GetOrAdd(type, static type => [.. Family(type)
        .SelectMany(each => each.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
        .Where(field => LeadsOn(field.FieldType))]);

    private static IEnumerable<Type> Family(Type type)
    {
        for (var each = type; each is not null; each = each.BaseType)
            yield return each;
    }

    /// <summary>Whether a value can hold objects that belong to a world.</summary>
    private static bool LeadsOn(Type type) =>
        !type.IsPrimitive && !type.IsEnum && !type.IsPointer && !type.IsByRefLike && type != typeof(string)
        && !typeof(MemberInfo).IsAssignableFrom(type) && !typeof(Thread).IsAssignableFrom(type)
        && type != typeof(MemoryNetwork) && type != typeof(AssetCatalogue)

        // Animation clips are shared by all worlds and created on first use, which may happen in another test.
        && type != typeof(AnimationClip)
        && (!type.IsValueType || FieldsOf(type).Length > 0);

    private void ReachAll(Array array)
    {
        foreach (var item in array)
            Reach(item);
    }

    private void ReachFields(object owner)
    {
        foreach (var field in FieldsOf(owner.GetType()))
            Reach(field.GetValue(owner));
    }

    private void Reach(object? found)
    {
        if (found is null || !LeadsOn(found.GetType()) || (found is World && seen.Count > 0))
            return;

        if (found is ValueType)
        {
            ReachFields(found);
            return;
        }

        if (!seen.Add(found))
            return;

        counts[found.GetType()] = counts.GetValueOrDefault(found.GetType()) + 1;
        waiting.Enqueue(found);
    }
}
