using System.Globalization;
using System.Text.Json;

namespace Borvane.Engine;

/// <summary>Reads a value that depends on nothing but its own text.</summary>
internal sealed class SimpleReader(string expected, Func<AssetNode, object?> read) : ValueReader
{
    public override bool Read(AssetNode node, object? present, AssetFiller filler, out object? value)
    {
        value = read(node);
        return value is not null || filler.Fault(node, $"must be {expected}{(node.Kind == JsonTokenType.StartArray ? "" : $", not {node.Description}")}");
    }
}

/// <summary>Reads numbers of any type.</summary>
internal sealed class NumberReader<T> : ValueReader
    where T : struct, INumber<T>, IMinMaxValue<T>
{
    public override bool Read(AssetNode node, object? present, AssetFiller filler, out object? value)
    {
        value = null;
        // Keys of dictionaries are numbers in quotes.
        if (node.Kind is JsonTokenType.Number or JsonTokenType.PropertyName
            && T.TryParse(node.Raw, NumberStyles.Float, CultureInfo.InvariantCulture, out var number)
            && T.IsFinite(number))
        {
            value = number;
            return true;
        }

        var expected = T.IsInteger(T.One / (T.One + T.One)) ? $"a whole number from {T.MinValue} to {T.MaxValue}" : "a number";
        return filler.Fault(node, $"must be {expected}, not {node.Description}");
    }
}

/// <summary>Reads values of basic types and of the engine's own. Returns null when the text is something else.</summary>
internal static class PlainValues
{
    public static object? ReadBool(AssetNode node) => node.Kind switch
    {
        JsonTokenType.True => true,
        JsonTokenType.False => false,
        _ => null,
    };

    public static object? ReadText(AssetNode node) => node.IsText ? node.Text : null;

    public static object? ReadVector2(AssetNode node) => ReadNumbers(node) is [var x, var y] ? new Vector2(x, y) : null;

    public static object? ReadVector3(AssetNode node) => ReadNumbers(node) is [var x, var y, var z] ? new Vector3(x, y, z) : null;

    public static object? ReadVector4(AssetNode node) => ReadNumbers(node) is [var x, var y, var z, var w] ? new Vector4(x, y, z, w) : null;

    public static object? ReadRotation(AssetNode node) => ReadNumbers(node) switch
    {
        [var x, var y, var z] => Rotations.FromEuler(new(x, y, z)),
        [var x, var y, var z, var w] => Quaternion.Normalize(new(x, y, z, w)),
        _ => null,
    };

    public static object? ReadColor(AssetNode node) => node.IsText && Color.TryParse(node.Text, out var color) ? color : null;

    public static object? ReadCurve(AssetNode node)
    {
        if (node.Kind != JsonTokenType.StartArray)
            return null;

        var keys = new List<Vector2>();
        foreach (var key in node.Elements)
        {
            if (ReadVector2(key) is not Vector2 point || (keys.Count > 0 && point.X <= keys[^1].X))
                return null;

            keys.Add(point);
        }

        return new AnimationCurve(keys);
    }

    private static float[]? ReadNumbers(AssetNode node)
    {
        if (node.Kind != JsonTokenType.StartArray)
            return null;

        var numbers = new List<float>(4);
        foreach (var element in node.Elements)
        {
            if (element.Kind != JsonTokenType.Number || !float.TryParse(element.Raw, CultureInfo.InvariantCulture, out var number) || !float.IsFinite(number))
                return null;

            numbers.Add(number);
        }

        return [.. numbers];
    }
}
