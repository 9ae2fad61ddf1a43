using Borvane.Engine;
using Borvane.Game.Core;

namespace Borvane.Tests.Pictures;

[Collection("Window")]
public sealed class PictureTests(TestWindow screen)
{
    /// <summary>Objects of the village must be seen where the camera projects them, in their own colours.</summary>
    [Theory]
    [InlineData(0, "village-low")]
    [InlineData(2, "village")]
    [InlineData(1, "village-medium")]
    [InlineData(3, "village-ultra")]
    public void The_village_is_drawn_in_the_right_colours(int quality, string picture) => screen.Run((window, world) =>
    {
        world.View.Quality = quality;
        var camera = world.View.MainCamera!;
        var colorAt = TestWindow.Shoot(window, picture);
        Color Seen(float x, float y, float z)
        {
            var place = camera.WorldToScreen(new(x, y, z));
            return colorAt(new(place.X, place.Y));
        }

        var grass = Seen(-13.5f, 0, 10.4f);
        var paving = Seen(3, 0, -4);

        // Foam drifts on the water, so the bluest of several points counts.
        var water = Enumerable.Range(-4, 9).Select(place => Seen(place * 0.2f, 0.63f, -2.2f)).MaxBy(color => color.B - color.R);
        Assert.True(grass.G > grass.R && grass.G > grass.B * 1.5f, $"The grass is {grass}.");
        Assert.True(paving.R > paving.B && paving.R < paving.B * 1.6f, $"The paving is {paving}.");
        Assert.True(water.B > water.R * 1.5f, $"The water in the fountain is {water}.");
    });

    /// <summary>The whole map, with its river in the south.</summary>
    [Fact]
    public void The_map_can_be_seen_from_above() => screen.Run((window, world) =>
    {
        world.View.Quality = 2;
        var hero = world.View.MainCamera!.Object;
        var day = world.View.Daylight;
        var sky = new SceneObject("Sky") { LocalPosition = new(0, 108, -112), LocalRotation = Rotations.FromEuler(new(48, 0, 0)) };
        var camera = sky.Add(new Camera { Far = 400, LayerMask = ~Layer.Mask.Character });
        world.View.Daylight = day with { HazeStart = 300 };
        world.Run(() => (hero.IsActive, _) = (false, world.Place(sky)));
        var colorAt = TestWindow.Shoot(window, "map-from-above");
        var river = Enumerable.Range(0, 50).Select(x => camera.WorldToScreen(new(x, 0, -62))).Select(place => colorAt(new(place.X, place.Y))).ToArray();
        world.Run(() => (hero.IsActive, sky.IsActive) = (true, false));
        world.View.Daylight = day;

        Assert.True(river.Average(water => water.B - water.R) > 40, $"The river is {string.Join(", ", river.Distinct().Take(5))}.");
    });

    [Fact]
    public void The_storm_covers_everything_outside_the_safe_zone() => screen.Run((window, world) =>
    {
        world.View.Quality = 0;
        var storm = world.View.Storm;
        var camera = world.View.MainCamera!;
        storm.IsVisible = true;
        storm.Center = new(-14, 0, 0);
        storm.Radius = 12;
        var colorAt = TestWindow.Shoot(window, "storm-low");
        var inside = camera.WorldToScreen(new(-8, 0, 0.5f));
        var outside = camera.WorldToScreen(new(8, 0, 0));
        var safe = colorAt(new(inside.X, inside.Y));
        var stormy = colorAt(new(outside.X, outside.Y));
        storm.IsVisible = false;

        Assert.True(safe.G > safe.B, $"The ground inside the safe zone is {safe}.");
        Assert.True(stormy.B > stormy.G * 1.2f, $"The ground in the storm is {stormy}.");
    });
}
