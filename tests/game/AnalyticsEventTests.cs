using System.Text.Json;
using Borvane.Engine;
using Borvane.Game.Match;

namespace Borvane.Tests.Game;

public sealed class AnalyticsEventTests
{
    private readonly World world = new();

    [Fact]
    public void An_event_is_sent_in_lower_case_with_only_its_header_and_data()
    {
        var login = world.Run(() => new PlayerLoginEvent("Ab12", "0xÄ\"", "", "1.2", 1_700_000_000));
        login.AddOrUpdateEventData("", "nobody reads this");
        login.AddOrUpdateEventData("whole", 12f);
        login.AddOrUpdateEventData("small", 0.1f);
        login.AddOrUpdateEventData("tiny", 1e-20);
        var text = login.ExtractEventString();

        Assert.Contains("""
            "player_id":"ab12","wallet_id":"0xä\"",
            """, text);
        Assert.EndsWith("""
            "whole":12.0,"small":0.1,"tiny":1e-20}}
            """, text);
        using var json = JsonDocument.Parse(text);
        Assert.Equal(
            ["app_version", "event_data", "event_id", "event_name", "event_timestamp", "event_type", "event_version"],
            json.RootElement.EnumerateObject().Select(member => member.Name).Order());
        Assert.Equal($$"""{"events":[{{text}},{{text}}]}""", BaseVersionedAnalytics.BatchExtractRawInfo([login, login]));
        Assert.Equal("""{"events":[]}""", BaseVersionedAnalytics.BatchExtractRawInfo([]));
    }

    [Theory]
    [InlineData(1, 1, 1)]
    [InlineData(99, 50, 1)]
    [InlineData(150, 75.5, 2)]
    public void The_performance_report_has_the_average_and_the_worst_percentile(int samples, float average, float worst)
    {
        var report = world.Run(() => new PlayerPerformanceReportAnalyticsEvent("", "", "", 0));
        for (var fps = samples; fps > 0; fps--)
            report.AddFpsAndPing(fps, 20);

        world.Run(() => report.WriteToMatchPerformanceAnalytics("match"));
        Assert.Equal((average, worst, 20f), (report.EventData["fps_average"], report.EventData["fps_percentile"], report.EventData["pings_average"]));
    }
}
