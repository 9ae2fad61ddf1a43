namespace Borvane.Game.Match;

/// <summary>
/// Keeps the matchmaking service up to date about who is still playing. Reports are sent even if nobody subscribes to the reply.
/// </summary>
public interface IMatchmakingAdminApiService
{
    IObservable<WebReply> ReportPlayerLeft(string? matchId, string? playerId);

    IObservable<WebReply> ReportMatchEnd(string? matchId);
}
