namespace Borvane.Game.Match;

/// <summary>Reports to the matchmaking service, which runs beside the backend.</summary>
public sealed class MatchmakingAdminApiService : IMatchmakingAdminApiService
{
    private const int PORT = 8081;

    private readonly string uri;
    private readonly Dictionary<string, string> headers;

    public MatchmakingAdminApiService(string adminApiKey)
    {
        var server = ServiceLocator.Resolve<global::Mixed.Profile>().MetaServer;
        uri = $"{server.Scheme}://{server.Hostname}:{PORT}";
        headers = new() { ["Authorization"] = $"admin {adminApiKey}" };
    }

    public IObservable<WebReply> ReportPlayerLeft(string? matchId, string? playerId)
    {
        World.Current.Log.Info($"Reporting player {playerId} left match {matchId}");
        return Send("/api/v1/report/player-left", ("match-id", matchId ?? ""), ("player-id", playerId ?? ""));
    }

    public IObservable<WebReply> ReportMatchEnd(string? matchId)
    {
        World.Current.Log.Info($"Reporting match {matchId} ended to {uri}");
        return Send("/api/v1/report/match-end", ("match-id", matchId ?? ""));
    }

    private IObservable<WebReply> Send(string path, params IReadOnlyList<(string Name, string Value)> parts)
    {
        var url = uri + path;
        return Report.Send(url, WebRequest.PostForm(url, parts) with { Headers = headers });
    }
}
