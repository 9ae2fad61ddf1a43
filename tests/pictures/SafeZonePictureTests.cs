using Borvane.Engine;
using Borvane.Game.Match;
using WQZ;

namespace Borvane.Tests.Pictures;

[Collection("Window")]
public sealed class SafeZonePictureTests(TestWindow screen)
{
    private static readonly Vector3 Here = new(0, 0, -26);

    [Fact]
    public void The_storm_its_edge_and_the_next_circle_are_seen_and_so_is_its_warning() => screen.Run((_, _) =>
    {
        using var match = new GameMatch(isSeen: true);
        var own = match.Play(0);
        var client = match.Clients[0];
        var ring = match.Server.Run(ServiceLocator.Resolve<IShrinkingRing>);
        match.Place(own, Here);
        ring.UpdateCurrentRingData(new(16, -26), 20);
        ring.UpdateNextRingData(new(8, -28), 7);
        match.RunUntil(() => ring.TimeTillShrink.Value < 8, atMost: 90);
        Color Shoot(string name, Vector2 part)
        {
            var color = Color.Clear;
            screen.Lend(client, window =>
            {
                // Motes rise while somebody looks.
                for (var frame = 0; frame < 6; frame++)
                    window.Step(0.12);

                color = TestWindow.Shoot(window, name)(client.View.ScreenSize * part);
            });
            return color;
        }

        var calm = Shoot("safe-zone", new(0.99f, 0.3f));
        match.Place(own, Here - new Vector3(7, 0, -2));
        match.Run(2.2);
        var warned = Shoot("in-the-storm", new(0.99f, 0.3f));
        Assert.True(calm.G > calm.B && warned.B > warned.G, $"The edge of the screen turns from {calm} to {warned}.");
    });
}
