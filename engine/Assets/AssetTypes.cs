using System.Collections.Concurrent;
using System.Reflection;

namespace Borvane.Engine;

/// <summary>The classes that files under content/ can name, and how their fields are read.</summary>
public sealed class AssetTypes
{
    private readonly HashSet<Assembly> assemblies;
    private readonly ILookup<string, Type> byName;
    private readonly ConcurrentDictionary<Type, StoredFields> fields = new();
    private readonly ConcurrentDictionary<Type, ValueReader> readers = new();

    public AssetTypes(params IEnumerable<Assembly> assemblies)
    {
        this.assemblies = [.. assemblies];
        byName = this.assemblies
            .SelectMany(assembly => assembly.GetTypes())
            .Where(type => type is { IsAbstract: false, IsGenericTypeDefinition: false, IsEnum: false })
            .ToLookup(type => type.Name);
    }

    /// <summary>Whether a class belongs to the assemblies whose classes files can name.</summary>
    internal bool Holds(Type type) => assemblies.Contains(type.Assembly);

    /// <summary>Finds the class of a name that can be assigned to a wanted class.</summary>
    internal Type? Find(string name, Type wanted)
    {
        Type? found = null;
        foreach (var type in byName[name])
        {
            if (!type.IsAssignableTo(wanted))
                continue;

            if (found is not null)
                throw new InvalidOperationException($"{found} and {type} have the same name in files: rename one of the classes.");

            found = type;
        }

        return found;
    }

    /// <summary>The names of all classes that can be assigned to a wanted class.</summary>
    internal IEnumerable<string> NamesOf(Type wanted) =>
        byName.Where(group => group.Any(wanted.IsAssignableFrom)).Select(group => group.Key);

    /// <summary>The content checks in these assemblies.</summary>
    internal IEnumerable<IContentCheck> Checks() => byName
        .SelectMany(group => group)
        .Where(typeof(IContentCheck).IsAssignableFrom)
        .Select(type => (IContentCheck)Activator.CreateInstance(type)!);

    internal StoredFields FieldsOf(Type type) => fields.GetOrAdd(type, static (type, types) => new StoredFields(type, types), this);

    internal ValueReader ReaderOf(Type type) => readers.GetOrAdd(type, ValueReader.For, this);
}
