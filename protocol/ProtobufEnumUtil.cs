using System.Reflection;
using Google.Protobuf.Reflection;

namespace Borvane.Utility;

/// <summary>Gives enum values the names that the schema files give them.</summary>
public static class ProtobufEnumUtil
{
    /// <summary>The schema name, such as "SUPPLY_CRATE"; for a value without one what <c>ToString</c> gives.</summary>
    public static string ToOriginalName(this Enum value)
    {
        var name = value.ToString();
        return value.GetType().GetField(name)?.GetCustomAttribute<OriginalNameAttribute>()?.Name ?? name;
    }
}
