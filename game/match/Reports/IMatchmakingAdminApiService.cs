namespace Borvane.Game.Match;

/// <summary>Keeps the matchmaking service up to date about who is still playing. Nobody has to wait for the reply.</summary>
public interface IMatchmakingAdminApiService
{
    IObservable<WebReply> ReportPlayerLeft(string? matchId, string? playerId);

    IObservable<WebReply> ReportMatchEnd(string? matchId);
}
