using System.Runtime.InteropServices;

namespace Borvane.Engine;

/// <summary>Components with one kind of callback, in their order. They may be added and destroyed during a run.</summary>
internal sealed class StepList
{
    public static readonly Comparison<Component> ByPlace = static (a, b) =>
        a.Kind.Order != b.Kind.Order ? a.Kind.Order.CompareTo(b.Kind.Order) : a.Number.CompareTo(b.Number);

    private readonly List<Component> components = [];
    private readonly List<Component> joining = [];

    public void Add(Component component) => joining.Add(component);

    public ReadOnlySpan<Component> Present()
    {
        components.RemoveAll(static component => component.IsDestroyed);
        if (joining.Count > 0)
        {
            var needsSort = components.Count > 0 && ByPlace(components[^1], joining[0]) > 0;
            components.AddRange(joining);
            joining.Clear();
            if (needsSort || components.Exists(static component => component.Kind.Order != 0))
                components.Sort(ByPlace);
        }

        return CollectionsMarshal.AsSpan(components);
    }
}
