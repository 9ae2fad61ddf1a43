using System.Text.Json;

namespace Borvane.Engine;

/// <summary>An asset as its file defines it.</summary>
internal sealed class AssetEntry(int number, string id, Type type, AssetNode node)
{
    /// <summary>Its index among all assets of the catalogue.</summary>
    public int Number { get; } = number;

    public string Id { get; } = id;

    public Type Type { get; } = type;

    public AssetNode Node { get; } = node;

    /// <summary>The next asset of the same id, which is of another kind.</summary>
    public AssetEntry? Next { get; set; }

    /// <summary>The class directly below <see cref="DataAsset"/>, within which an id is unique.</summary>
    public Type Kind
    {
        get
        {
            var kind = Type;
            while (kind.BaseType != typeof(DataAsset))
                kind = kind.BaseType!;

            return kind;
        }
    }

    /// <summary>Whether a name in a file describes the asset itself, not one of its fields.</summary>
    public static bool IsReserved(string name) => name is "type" or "id" or "like" or "labels";

    public bool HasLabel(string label) =>
        Node["labels"u8] is { Kind: JsonTokenType.StartArray } labels && labels.Elements.Any(node => node.IsText && node.Text == label);

    public override string ToString() => Id;
}
