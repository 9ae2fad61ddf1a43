using Borvane.Protocol.Match;
using Borvane.Protocol.Quests;
using Google.Protobuf;

namespace Borvane.Game.Match;

/// <summary>Uploads the results of a match to the backend.</summary>
public sealed class ServerMatchResultService : IServerMatchResultService
{
    private const string PROTOBUF = "application/x-protobuf";

    private readonly string serverEndpoint;
    private readonly Dictionary<string, string> headers;

    /// <param name="serverEndpoint">Scheme, host and port, without a slash at the end.</param>
    public ServerMatchResultService(string serverEndpoint, string? adminApiKey)
    {
        if (string.IsNullOrEmpty(adminApiKey))
            throw new ArgumentException("The admin api key is not configured properly.");

        this.serverEndpoint = serverEndpoint;
        headers = new() { ["Accept"] = PROTOBUF, ["Authorization"] = $"admin {adminApiKey}" };
    }

    public IObservable<WebReply> SendMatchResult(MatchSummary? summary) => Send("/api/v1/admin/match/result", summary);

    public IObservable<WebReply> SendQuestProgress(QuestSummary? summary) => Send("/api/v1/quest/update_progression", summary);

    private IObservable<WebReply> Send(string path, IMessage? message)
    {
        var url = serverEndpoint + path;
        var request = message is null ? WebRequest.Post(url, []) : WebRequest.Post(url, message.ToByteArray(), PROTOBUF);
        return Report.Send(url, request with { Headers = headers });
    }
}
