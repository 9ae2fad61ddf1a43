namespace Borvane.Game.Match;

/// <summary>The frame rate and the ping of one player during a match.</summary>
public sealed class PlayerPerformanceReportAnalyticsEvent : BaseVersionedAnalytics
{
    private const string Name = "borvane_player_performance_report_event";

    /// <summary>The percentile to report: one sample in a hundred is lower.</summary>
    private const double Percentile = 0.01;

    private readonly List<float> fps = [];
    private readonly List<float> pings = [];

    public PlayerPerformanceReportAnalyticsEvent(string playerId, string walletId, string sessionId, long eventTimestamp)
        : base(Name, Name, "1", eventTimestamp)
    {
        AddOrUpdateEventData("player_id", playerId);
        AddOrUpdateEventData("wallet_id", walletId);
        AddOrUpdateEventData("session_id", sessionId);
    }

    public void AddFpsAndPing(float currentFps, float currentPing)
    {
        fps.Add(currentFps);
        pings.Add(currentPing);
    }

    public void WriteToMatchPerformanceAnalytics(string matchId)
    {
        AddOrUpdateEventData("match_id", matchId);
        SumUp(nameof(fps), fps);
        SumUp(nameof(pings), pings);
    }

    private void SumUp(string name, List<float> samples)
    {
        if (samples.Count == 0)
        {
            World.Current.Log.Error($"{name} list is empty when writing Match Performance Analytics");
            return;
        }

        samples.Sort();
        AddOrUpdateEventData($"{name}_average", samples.Average());
        AddOrUpdateEventData($"{name}_percentile", samples[(int)(samples.Count * Percentile)]);
    }
}
