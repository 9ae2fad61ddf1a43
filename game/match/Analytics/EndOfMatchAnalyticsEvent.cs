using Borvane.Game.Core;

namespace Borvane.Game.Match;

/// <summary>The analytics of a whole match: how long it took, where it was won, and which pick-ups were collected.</summary>
public sealed class EndOfMatchAnalyticsEvent() : BaseVersionedAnalytics(Name, Name, "3", TimeUtility.GetEpochTimeNow())
{
    private const string Name = "borvane_end_of_match_event";

    private readonly Dictionary<string, int> spawned = [];
    private readonly Dictionary<string, int> collected = [];
    private readonly Dictionary<string, CollectibleData> areas = [];

    public int MatchDurationSeconds { get; private set; }

    public void StartMatchTracking(string? matchId, int matchStartEpoch, int noOfBots)
    {
        AddOrUpdateEventData("match_id", matchId);
        AddOrUpdateEventData("match_start_epoch_time", matchStartEpoch);
        AddOrUpdateEventData("number_of_bots", noOfBots);
    }

    public void RegisterCollectibleSpawn(string collectibleName)
    {
        spawned.TryAdd(collectibleName, 0);
        collected.TryAdd(collectibleName, 0);
    }

    public void AddCollectibleSpawn(string collectibleName, string collectibleSpawnLocation)
    {
        RegisterCollectibleSpawn(collectibleName);
        spawned[collectibleName]++;
        AreaOf(collectibleSpawnLocation).Spawned++;
    }

    public void AddCollectibleCollected(string collectibleName, string collectibleSpawnLocation)
    {
        collected[collectibleName] = collected.GetValueOrDefault(collectibleName) + 1;
        AreaOf(collectibleSpawnLocation).Collected++;
    }

    public void WriteToMatchAnalytics(int matchSeconds, Vector3 winnerLocation)
    {
        MatchDurationSeconds = matchSeconds;
        AddOrUpdateEventData("match_seconds", $"{matchSeconds}");
        AddOrUpdateEventData("collectible_data", new Dictionary<string, Dictionary<string, int>> { ["spawned"] = spawned, ["collected"] = collected });
        AddOrUpdateEventData("spawn_area", areas.ToDictionary(area => area.Key, area => area.Value.CollectedPercentage));
        AddOrUpdateEventData("winner_pos_x", winnerLocation.X);
        AddOrUpdateEventData("winner_pos_z", winnerLocation.Z);
    }

    private CollectibleData AreaOf(string location)
    {
        if (!areas.TryGetValue(location, out var area))
            areas[location] = area = new();

        return area;
    }

    /// <summary>Counts the pick-ups that were spawned and collected in one area.</summary>
    private sealed class CollectibleData
    {
        public int Spawned { get; set; }

        public int Collected { get; set; }

        /// <summary>A share, from 0 to 1.</summary>
        public float CollectedPercentage => Spawned > 0 ? (float)Collected / Spawned : 0;
    }
}
