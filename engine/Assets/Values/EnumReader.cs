using System.Text.Json;

namespace Borvane.Engine;

/// <summary>Reads an enum value by its name. Flags may be several, as "A|B" or a list.</summary>
internal sealed class EnumReader(Type type) : ValueReader
{
    private readonly string[] names = Enum.GetNames(type);
    private readonly Array values = Enum.GetValues(type);
    private readonly bool isFlags = type.IsDefined(typeof(FlagsAttribute), inherit: false);

    public override bool Read(AssetNode node, object? present, AssetFiller filler, out object? value)
    {
        value = null;
        if (isFlags && node.Kind == JsonTokenType.StartArray)
            return ReadFlags(node, filler, out value);

        if (!node.IsText)
            return filler.Fault(node, $"must be one of {string.Join(", ", names)}, not {node.Description}");

        var text = node.Text;
        if (!isFlags || !text.Contains('|'))
            return Find(text, node, filler, out value);

        var bits = 0L;
        foreach (var name in text.Split('|', StringSplitOptions.TrimEntries))
        {
            if (!Find(name, node, filler, out var flag))
                return false;

            bits |= Bits(flag!);
        }

        value = Enum.ToObject(type, bits);
        return true;
    }

    private static long Bits(object flag) => Convert.ToInt64(flag, System.Globalization.CultureInfo.InvariantCulture);

    private bool ReadFlags(AssetNode node, AssetFiller filler, out object? value)
    {
        value = null;
        var bits = 0L;
        foreach (var element in node.Elements)
        {
            if (!Read(element, null, filler, out var flag))
                return false;

            bits |= Bits(flag!);
        }

        value = Enum.ToObject(type, bits);
        return true;
    }

    private bool Find(string name, AssetNode node, AssetFiller filler, out object? value)
    {
        var index = Array.IndexOf(names, name);
        value = index < 0 ? null : values.GetValue(index);
        return index >= 0
            || filler.Fault(node, $"can't be '{name}'{NearMiss.Suggest(name, names, $"use one of {string.Join(", ", names)}")}");
    }
}
