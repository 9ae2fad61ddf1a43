using System.Text.Encodings.Web;
using System.Text.Json;

namespace Borvane.Game.Match;

/// <summary>The header that every event has.</summary>
public interface IVersionedAnalytics
{
    string GetEventVersion();

    string GetEventName();

    string GetEventType();
}

/// <summary>An event in the JSON format of the analytics relay.</summary>
public interface IAnalyticsData
{
    /// <summary>A message with this event alone.</summary>
    string ExtractRawInfo();

    string ExtractEventString();
}

/// <summary>An analytics event: the header that all have, and the data of its kind.</summary>
public abstract class BaseVersionedAnalytics(string eventName, string eventType, string eventVersion, long eventTimestamp)
    : IVersionedAnalytics, IAnalyticsData
{
    private static readonly JsonSerializerOptions Json = new()
    {
        PropertyNamingPolicy = JsonNamingPolicy.SnakeCaseLower,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        Converters = { new PointedNumberConverter<float>(), new PointedNumberConverter<double>() },
    };

    public string EventId { get; } = $"{Guid.NewGuid()}";

    /// <summary>Seconds since 1970.</summary>
    public long EventTimestamp { get; } = eventTimestamp;

    public string EventVersion { get; } = eventVersion;

    public string EventName { get; } = eventName;

    public string EventType { get; } = eventType;

    public string AppVersion { get; } = World.Current.Options.AppVersion;

    public Dictionary<string, object?> EventData { get; } = [];

    /// <summary>Several events in one message.</summary>
    public static string BatchExtractRawInfo(IEnumerable<BaseVersionedAnalytics> analyticsList) =>
        $$"""{"events":[{{string.Join(',', analyticsList.Select(each => each.ExtractEventString()))}}]}""";

    public string GetEventVersion() => EventVersion;

    public string GetEventName() => EventName;

    public string GetEventType() => EventType;

    public long GetEventTimeStamp() => EventTimestamp;

    public Dictionary<string, object?> GetEventData() => EventData;

    public void AddOrUpdateEventData(string? key, object? detail)
    {
        if (!string.IsNullOrEmpty(key))
            EventData[key] = detail;
    }

    public string ExtractRawInfo() => BatchExtractRawInfo([this]);

    /// <summary>The event as JSON, all in lower case, as the relay ignores case. Properties of subclasses are left out.</summary>
    public string ExtractEventString() => JsonSerializer.Serialize<BaseVersionedAnalytics>(this, Json).ToLowerInvariant();
}
