using System.Collections;

namespace Borvane.Engine;

/// <summary>A field of an asset, or of a record inside it, with what it holds.</summary>
internal readonly record struct StoredValue(string Path, StoredField Field, object? Value)
{
    public static IEnumerable<StoredValue> Of(object owner, AssetTypes types, string path = "")
    {
        foreach (var field in types.FieldsOf(owner.GetType()).All)
        {
            var value = field.Get(owner);
            var here = path + field.Name;
            yield return new(here, field, value);

            foreach (var inner in Inside(value, types, here))
                yield return inner;
        }
    }

    private static IEnumerable<StoredValue> Inside(object? value, AssetTypes types, string path) => value switch
    {
        null or string or DataAsset => [],
        IDictionary pairs => pairs.Keys.Cast<object>().SelectMany(key => Inside(pairs[key], types, $"{path}.{key}")),
        IEnumerable list => list.Cast<object?>().SelectMany((item, i) => Inside(item, types, $"{path}[{i}]")),
        _ when types.Holds(value.GetType()) => Of(value, types, path + "."),
        _ => [],
    };
}
