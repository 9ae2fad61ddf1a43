using System.Collections;
using System.Text.Json;

namespace Borvane.Engine;

/// <summary>Reads a dictionary: an object, or a list of { "key": ..., "value": ... } when its keys are not plain names.</summary>
internal sealed class DictionaryReader(Type type, Type key, Type value, AssetTypes types) : ValueReader
{
    private readonly ValueReader keys = types.ReaderOf(key);
    private readonly ValueReader values = types.ReaderOf(value);

    public static DictionaryReader? TryMake(Type type, AssetTypes types)
    {
        var pairs = type.GetInterfaces().Append(type).FirstOrDefault(face => face.IsGenericType
            && (face.GetGenericTypeDefinition() == typeof(IDictionary<,>) || face.GetGenericTypeDefinition() == typeof(IReadOnlyDictionary<,>)));
        if (pairs is null || type.IsAssignableTo(typeof(DataAsset)))
            return null;

        var arguments = pairs.GetGenericArguments();
        var made = type.IsInterface ? typeof(Dictionary<,>).MakeGenericType(arguments) : type;
        return made.IsAssignableTo(typeof(IDictionary)) ? new(made, arguments[0], arguments[1], types) : null;
    }

    public override bool Read(AssetNode node, object? present, AssetFiller filler, out object? value)
    {
        var filled = (IDictionary)Activator.CreateInstance(type, nonPublic: true)!;
        value = filled;
        if (node.Kind == JsonTokenType.StartObject)
        {
            foreach (var (name, content) in node.Members)
                ReadPair(name, content, filled, filler);

            return true;
        }

        if (node.Kind != JsonTokenType.StartArray)
            return filler.Fault(node, $"must be pairs, {{ \"key\": value, ... }}, not {node.Description}");

        foreach (var pair in node.Elements)
        {
            if (pair["key"u8] is { } name && pair["value"u8] is { } content)
                ReadPair(name, content, filled, filler);
            else
                filler.Fault(pair, "must be a pair: { \"key\": ..., \"value\": ... }");
        }

        return true;
    }

    private void ReadPair(AssetNode name, AssetNode content, IDictionary filled, AssetFiller filler)
    {
        if (keys.Read(name, null, filler, out var key) && values.Read(content, null, filler, out var read))
            filler.AddLater(filled, key!, read, name);
    }
}
