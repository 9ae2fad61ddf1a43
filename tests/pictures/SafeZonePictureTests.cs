using Borvane.Client.Ui.Look;
using Borvane.Engine;
using Borvane.Game.Match;
using WQZ;

namespace Borvane.Tests.Pictures;

[Collection("Window")]
public sealed class SafeZonePictureTests(TestWindow screen)
{
    private static readonly Vector3 Here = new(0, 0, -26);

    [Fact]
    public void The_storm_its_edge_the_next_circle_and_the_warning_are_visible() => screen.Run((_, _) =>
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
                // Particles need some frames to appear.
                for (var frame = 0; frame < 6; frame++)
                    window.Step(0.12);

                color = TestWindow.Shoot(window, name)(client.View.ScreenSize * part);
            });
            return color;
        }

        var safe = Shoot("safe-zone", new(0.99f, 0.3f));
        match.Place(own, Here - new Vector3(7, 0, -2));
        match.Run(2.2);
        var warned = Shoot("in-the-storm", new(0.99f, 0.3f));
        Assert.True(safe.G > safe.B && warned.B > warned.G, $"In the storm, the edge of the screen must turn blue, but it changes from {safe} to {warned}.");
    });

    [Fact]
    public void The_arrow_to_safety_never_covers_the_player_s_name() => screen.Run((_, _) =>
    {
        using var match = new GameMatch(isSeen: true);
        var own = match.Play(0);
        var client = match.Clients[0];
        var ring = match.Server.Run(ServiceLocator.Resolve<IShrinkingRing>);
        match.Place(own, Here);
        match.RunUntil(() => ring.Round.Value > 0, atMost: 90);
        using var sheet = new PictureSheet(6, 2, 400, 400);
        client.View.Quality = 0;
        screen.Lend(client, window =>
        {
            for (var i = 0; i < 12; i++)
            {
                var (x, z) = MathF.SinCos(i * MathF.Tau / 12);
                var middle = Here + new Vector3(x, 0, z) * 30;
                ring.UpdateNextRingData(new(middle.X, middle.Z), 5);
                ring.UpdateCurrentRingData(new(middle.X, middle.Z), i % 2 == 0 ? 60 : 10);
                match.Run(0.2);
                var feet = client.View.MainCamera!.WorldToScreen(own.Position);
                sheet.Shoot(window, new(feet.X, feet.Y));
                var items = client.View.Screen.Items.ToArray();
                var arrow = items.Single(item => item.Text == Icons.North);
                var way = client.View.MainCamera.WorldToScreen(Vector3.Lerp(own.Position, middle, 0.1f)) - feet;
                Assert.Equal(MathF.Atan2(way.Y, way.X), float.DegreesToRadians(arrow.Turn + 90), (one, other) => MathF.Cos(one - other) > 0.98f);

                // The health bar is below the name.
                var aside = arrow.Place - items.Single(item => item.Text == "Player 1").Place;
                Assert.True(MathF.Abs(aside.X) > 60 || aside.Y is > 10 or < -80, $"The arrow covers the player's name or health: {aside}");
            }
        });
        sheet.Save("arrow-to-safety");
    });
}
