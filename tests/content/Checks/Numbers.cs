using System.Collections;
using System.Globalization;
using System.Reflection;
using System.Text.RegularExpressions;

namespace Borvane.Tests.Content;

/// <summary>Extracts numbers from texts and from assets.</summary>
internal static partial class Numbers
{
    public static IEnumerable<double> In(string text) =>
        Number().Matches(text).Select(match => double.Parse(match.Value, CultureInfo.InvariantCulture));

    /// <summary>Returns the numbers of an asset, without those of other assets.</summary>
    public static IEnumerable<double> Of(object asset) => FieldsOf(asset.GetType()).Select(field => field.GetValue(asset)).SelectMany(Plain);

    /// <summary>Returns the numbers of an asset and of all assets that it refers to. References must not be circular.</summary>
    public static IEnumerable<double> Within(object? value) => value switch
    {
        null or string or Enum => [],
        float or int => Plain(value),
        IEnumerable list => list.Cast<object?>().SelectMany(Within),
        _ => FieldsOf(value.GetType()).SelectMany(field => Within(field.GetValue(value))),
    };

    private static IEnumerable<double> Plain(object? value) => value switch
    {
        float number => [number],
        int number => [number],
        _ => [],
    };

    /// <summary>Includes private fields of base classes that belong to the game.</summary>
    private static IEnumerable<FieldInfo> FieldsOf(Type? type)
    {
        for (; type?.Namespace?.StartsWith("Borvane.Game", StringComparison.Ordinal) == true; type = type.BaseType)
        {
            foreach (var field in type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                yield return field;
        }
    }

    [GeneratedRegex(@"\d+(\.\d+)?")]
    private static partial Regex Number();
}
