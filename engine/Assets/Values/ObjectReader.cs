using System.Text.Json;

namespace Borvane.Engine;

/// <summary>Reads a record, or another asset, which is named by its id or defined in place.</summary>
internal sealed class ObjectReader(Type type, AssetTypes types) : ValueReader
{
    private readonly bool isAsset = type.IsAssignableTo(typeof(DataAsset));
    private readonly bool canBeAsset = type.IsInterface || type == typeof(object) || type.IsAssignableTo(typeof(DataAsset));

    public override bool Read(AssetNode node, object? present, AssetFiller filler, out object? value)
    {
        value = null;
        if (node.IsNull && !type.IsValueType)
            return true;

        if (node.IsText && canBeAsset)
        {
            value = filler.Refer(node, type);
            return value is not null;
        }

        if (node.Kind != JsonTokenType.StartObject)
            return filler.Fault(node, $"must be {(isAsset ? "the id of an asset" : "an object, { ... }")}, not {node.Description}");

        if (canBeAsset && filler.TryDefine(node, type, out value))
            return value is not null;

        return isAsset ? Refuse(node, filler) : ReadRecord(node, present, filler, out value);
    }

    private bool ReadRecord(AssetNode node, object? present, AssetFiller filler, out object? value)
    {
        value = null;
        var made = present?.GetType() ?? type;
        if (node["type"u8] is { } name && types.FieldsOf(made).Find("type") is null)
        {
            if (types.Find(name.Text, type) is not { } named)
                return Refuse(node, filler);

            made = named;
        }

        if (made.IsAbstract)
            return Refuse(node, filler);

        if (present?.GetType() != made && !filler.TryMake(made, node, out present))
            return false;

        value = present;
        filler.Fill(present!, node);
        return true;
    }

    private bool Refuse(AssetNode node, AssetFiller filler)
    {
        var names = types.NamesOf(type).Order(StringComparer.Ordinal).ToArray();
        var list = $"one of {string.Join(", ", names)}";
        return node["type"u8] is { } name
            ? filler.Fault(name, $"can't be '{name.Text}'{NearMiss.Suggest(name.Text, names, $"use {list}")}")
            : filler.Fault(node, $"needs a \"type\": {list}");
    }
}
