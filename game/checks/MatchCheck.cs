using Borvane.Game.Character;
using Borvane.Game.Match;

namespace Borvane.Game.Checks;

/// <summary>Checks that a match gets through all its phases, and that the safe zone finally ends it.</summary>
public sealed class MatchCheck : IContentCheck
{
    public void Check(AssetStore assets, ContentReport report)
    {
        var longestFall = assets.All<CharacterSettings>().Max(character => character.SpawnOutDelay);
        foreach (var match in assets.All<ServerMatchConfig>())
        {
            int[] times =
            [
                match.BotAllocationDurationSeconds, match.MatchFoundDuration, match.MaxWaitingTimeToLoadSeconds, match.MatchStartDurationSeconds,
                match.MaxWaitingTimeForResults, match.MaxMatchDurationSeconds,
            ];
            if (times.Min() < 1 || match.MatchmakingDurationSeconds <= match.BotAllocationDurationSeconds)
                report.Error(match, "", "needs times of 1 second or more, and matchmakingDurationSeconds above botAllocationDurationSeconds");

            // Each countdown is sent to clients as a single byte.
            if (match.MatchmakingDurationSeconds > byte.MaxValue || match.MatchStartDurationSeconds > sbyte.MaxValue)
                report.Error(match, "", $"can count down from {byte.MaxValue} s at most in the lobby, and from {sbyte.MaxValue} s at the start");

            if (match.CheckFrequency <= 0)
                report.Error(match, "", "needs a checkFrequency above 0, or it never ends when all humans have left");

            if (match.MatchServerTimeout <= longestFall)
                report.Error(
                    match,
                    "",
                    $"needs a matchServerTimeout above {longestFall} s, the time from the death of the last human until they spectate");

            if (match.NoOfMaxPlayers is < 2 or > 255 || match.FakePlayerMinSlotDuration > match.FakePlayerMaxSlotDuration)
                report.Error(match, "", "needs 2 to 255 players, and a fakePlayerMinSlotDuration of at most fakePlayerMaxSlotDuration");
        }

        foreach (var zone in assets.All<ShrinkingSafeZoneConfigList>())
            CheckRounds(zone, report);
    }

    private static void CheckRounds(ShrinkingSafeZoneConfigList zone, ContentReport report)
    {
        var rounds = zone.ShrinkingSafeZoneConfigs;
        for (var i = 0; i < rounds.Count; i++)
        {
            var round = rounds[i];
            if (round.damageInterval <= 0
                || round.shrinkPercentageOfPreviousRadius is < 0 or > 100
                || round.centerOffsetDistributionCurve.Keys.Any(key => key.Y is < 0 or > 1))
                report.Error(zone, $"ShrinkingSafeZoneConfigs[{i}]", "needs a damageInterval above 0, a percentage from 0 to 100, and a curve between 0 and 1");
        }

        if (rounds is not [.., { shrinkPercentageOfPreviousRadius: 100 }])
            report.Error(zone, "ShrinkingSafeZoneConfigs", "must end with 100 percent, or the last two players could hide for ever");
    }
}
