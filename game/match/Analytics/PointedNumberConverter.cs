using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Borvane.Game.Match;

/// <summary>Writes 12 as 12.0, so that readers see that the value may have a fraction.</summary>
internal sealed class PointedNumberConverter<T> : JsonConverter<T>
    where T : struct, IFloatingPoint<T>
{
    public override T Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) => T.CreateChecked(reader.GetDouble());

    public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options)
    {
        var text = value.ToString(null, CultureInfo.InvariantCulture);
        writer.WriteRawValue(text.AsSpan().ContainsAny('.', 'E') ? text : text + ".0");
    }
}
