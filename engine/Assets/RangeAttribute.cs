using System.Collections;
using System.Globalization;

namespace Borvane.Engine;

/// <summary>The lowest and the highest number that a file may set for a field, or for each element of a list.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class RangeAttribute(double lowest, double highest) : Attribute
{
    public double Lowest => lowest;

    public double Highest => highest;

    internal bool Allows(object? value) => value switch
    {
        IEnumerable list => list.Cast<object?>().All(Allows),
        IConvertible number => number.ToDouble(CultureInfo.InvariantCulture) is var plain && plain >= lowest && plain <= highest,
        _ => true,
    };
}
