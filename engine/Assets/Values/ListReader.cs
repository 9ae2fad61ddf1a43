using System.Collections;
using System.Text.Json;

namespace Borvane.Engine;

/// <summary>
/// Reads arrays and lists. "*" stands for all assets of the element's type, sorted by id, and "*word" for those with that label.
/// Both may also be elements of a list.
/// </summary>
internal sealed class ListReader(Type element, bool isArray, AssetTypes types) : ValueReader
{
    private readonly ValueReader reader = types.ReaderOf(element);
    private readonly Type list = typeof(List<>).MakeGenericType(element);

    public static ListReader? TryMake(Type type, AssetTypes types)
    {
        if (type.IsArray)
            return new(type.GetElementType()!, isArray: true, types);

        if (!type.IsGenericType)
            return null;

        var definition = type.GetGenericTypeDefinition();
        if (definition == typeof(List<>) || definition == typeof(IList<>) || definition == typeof(ICollection<>))
            return new(type.GetGenericArguments()[0], isArray: false, types);

        if (definition == typeof(IReadOnlyList<>) || definition == typeof(IReadOnlyCollection<>) || definition == typeof(IEnumerable<>))
            return new(type.GetGenericArguments()[0], isArray: true, types);

        return null;
    }

    public override bool Read(AssetNode node, object? present, AssetFiller filler, out object? value)
    {
        value = null;
        var elements = new List<object>();
        if (IsGroup(node))
        {
            AddGroup(node, filler, elements);
        }
        else if (node.Kind != JsonTokenType.StartArray)
        {
            return filler.Fault(node, $"must be a list, [...], not {node.Description}");
        }
        else
        {
            foreach (var item in node.Elements)
            {
                if (item.IsNull)
                    filler.Fault(item, "is empty: take it out of the list");
                else if (IsGroup(item))
                    AddGroup(item, filler, elements);
                else if (reader.Read(item, null, filler, out var read))
                    elements.Add(read!);
            }
        }

        value = isArray ? Array.CreateInstance(element, elements.Count) : Activator.CreateInstance(list, elements.Count);
        var filled = (IList)value!;
        for (var i = 0; i < elements.Count; i++)
        {
            if (isArray)
                filled[i] = elements[i];
            else
                filled.Add(elements[i]);
        }

        return true;
    }

    private bool IsGroup(AssetNode node) => node.IsText && node.Text.StartsWith('*') && element.IsAssignableTo(typeof(DataAsset));

    private void AddGroup(AssetNode node, AssetFiller filler, List<object> elements)
    {
        var label = node.Text[1..];
        var before = elements.Count;
        elements.AddRange(filler.ReferToAll(element, label));
        if (label != "" && elements.Count == before)
            filler.Fault(node, $"means all with the label '{label}', but no {element.Name} has it");
    }
}
