namespace Borvane.Game.Match;

/// <summary>What a match server tells the backend.</summary>
public interface IMatchmakingAdminApiService
{
    void ReportPlayerLeft(string? matchId, string? playerId);
}
