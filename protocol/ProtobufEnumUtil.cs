using System.Reflection;
using Google.Protobuf.Reflection;

namespace Borvane.Utility;

/// <summary>Returns the names of enum values in the schema files.</summary>
public static class ProtobufEnumUtil
{
    /// <summary>
    /// Returns the name in the schema, such as "SUPPLY_CRATE", or the result of <c>ToString</c> for a value without one.
    /// </summary>
    public static string ToOriginalName(this Enum value)
    {
        var name = value.ToString();
        return value.GetType().GetField(name)?.GetCustomAttribute<OriginalNameAttribute>()?.Name ?? name;
    }
}
