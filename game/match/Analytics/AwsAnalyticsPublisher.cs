using System.Text.Json;
using Mixed;

namespace Borvane.Game.Match;

/// <summary>
/// Sends events to the analytics relay and to the attribution service, each if the profile names it. Logs only the size of what
/// it sends, as events contain session ids.
/// </summary>
public sealed class AwsAnalyticsPublisher
{
    private const int NotModified = 304;

    private readonly AppAnalytics keys = AnalyticsUtil.GetAppAnalyticsKeys();

    /// <param name="jsonMessage">One or more events, wrapped in the relay's format.</param>
    public void Publish(string jsonMessage)
    {
        if (keys.Endpoint.Length == 0 || keys.AppAuthorization.Length == 0)
            return;

        var url = $"{keys.Endpoint}/applications/{keys.AppId}/events";
        Send(url, jsonMessage, "application/json; charset=UTF-8", ("Authorization", keys.AppAuthorization), "EVENT", "Request");
    }

    public void PublishAttributionCustomEvent(BaseVersionedAnalytics data, string walletId, string playerId)
    {
        if (keys.AttributionCustomEventsUrl.Length == 0 || keys.AttributionSdkKey.Length == 0)
            return;

        var body = $$$"""
            {"type": "CUSTOM", "data": {"name": "{{{data.EventName}}}", "properties": {{{data.ExtractEventString()}}}}, "identity": {"address": {{{Quote(walletId)}}}, "customerUserId": {{{Quote(playerId)}}}}}
            """;
        Send(keys.AttributionCustomEventsUrl, body, "application/json", ("X-Api-Key", keys.AttributionSdkKey), "ATTRIBUTION EVENT", "Attribution request");
    }

    private static string Quote(string text) => JsonSerializer.Serialize(text);

    private static void Send(string url, string body, string contentType, (string Name, string Value) key, string what, string request)
    {
        var log = World.Current.Log;
        var headers = new Dictionary<string, string> { [key.Name] = key.Value, ["Connection"] = "close" };
        Report.Send(WebRequest.Post(url, body, contentType) with { Headers = headers }, _ => Succeed(), Fail);
        log.Info($"[AWSAnalyticsPublisher]========={what} PUBLISH=========\n{body.Length} characters");

        void Succeed() => log.Info($"[AWSAnalyticsPublisher]========={what} SUCCESS=========\n");

        void Fail(Exception error)
        {
            if (error is not WebRequestException { Status: > 0 } answer)
                log.Warning($"[AWSAnalyticsPublisher] {request} was not answered: {error.Message}");
            else if (answer.Status == NotModified)
                Succeed();
            else
                log.Warning($"[AWSAnalyticsPublisher] {request} finished Successfully, but the server sent an error. Status Code: {string.Join('-', answer.Message.Split(' ', 2))} Message: {answer.Text}");
        }
    }
}

public static class AnalyticsUtil
{
    public static AppAnalytics GetAppAnalyticsKeys() => ServiceLocator.Resolve<Profile>().AppAnalytics;
}
