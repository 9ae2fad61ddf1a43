using Borvane.Client.Services;
using Borvane.Engine;
using Borvane.Tests.Engine;

namespace Borvane.Tests.Client.Services;

public sealed class ClientTimeTests
{
    /// <summary>The time server only sends whole seconds, so a smaller difference is ignored.</summary>
    [Theory]
    [InlineData(90, 0)]
    [InlineData(-90, 0)]
    [InlineData(0.3, 0.3)]
    public void The_time_server_corrects_a_clock_that_is_wrong_by_more_than_a_second(double ahead, double left)
    {
        using var server = new Backend();
        using var world = new World(new WorldOptions
        {
            Content = AssetSamples.Catalogue(
                ("texts/Profile/profile.txt", "online"),
                ("texts/Profile/online.json", $$"""{ "ClockAddress": "{{server.Profile.AppAnalytics.Endpoint}}" }""")),
            WallClock = new WrongClock(ahead),
        });
        var time = 0L;
        world.Run(() => ClientTimeUtility.GetTimeObservable().Subscribe(now => time = now));
        Assert.True(SpinWait.SpinUntil(() =>
        {
            world.Step(0.001);
            return time > 0;
        }, TimeSpan.FromSeconds(10)));
        Assert.InRange(DateTimeOffset.UtcNow.ToUnixTimeSeconds() - time, 0, 10);
        Assert.Equal(left, (world.Clock.UtcNow - DateTime.UtcNow).TotalSeconds, left > 0 ? 0.1 : 1.5);
    }

    private sealed class WrongClock(double ahead) : TimeProvider
    {
        public override DateTimeOffset GetUtcNow() => base.GetUtcNow().AddSeconds(ahead);
    }
}
