using System.Collections;
using System.Globalization;
using System.Reflection;
using System.Text.RegularExpressions;

namespace Borvane.Tests.Content;

/// <summary>Numbers that texts tell, and those that assets hold.</summary>
internal static partial class Numbers
{
    public static IEnumerable<double> ToldBy(string text) =>
        Number().Matches(text).Select(match => double.Parse(match.Value, CultureInfo.InvariantCulture));

    /// <summary>The numbers of an asset, without those of other assets.</summary>
    public static IEnumerable<double> Of(object asset) => FieldsOf(asset.GetType()).Select(field => field.GetValue(asset)).SelectMany(Plain);

    /// <summary>The numbers of an asset and of all that it names. None of them may lead back to it.</summary>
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

    /// <summary>Also the private ones of the game's classes that it derives from.</summary>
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
