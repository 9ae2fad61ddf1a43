using Borvane.Engine;

namespace Borvane.Tests.Pictures;

[Collection("Window")]
public sealed class ScreenPictureTests(TestWindow screen)
{
    private static readonly Color Red = Color.Hex(0xE02020);
    private static readonly Color Green = Color.Hex(0x20C040);
    private static readonly Color Blue = Color.Hex(0x2040E0);

    [Fact]
    public void Later_items_are_drawn_over_earlier_ones() => Shoot("screen-order", shown =>
    {
        shown.Box(new(200, 300), new(300, 200), 20, Red);
        shown.Write("WWWWWWWWWWWW", new(200, 260), 40, Green, TextAlign.Center);
        shown.Box(new(200, 300), new(100, 160), 0, Blue);
    }, at =>
    {
        Assert.Equal(Red, at(new(70, 360)));
        for (var x = 155; x < 245; x++)
            Assert.Equal(Blue, at(new(x, 272)));
    });

    [Fact]
    public void A_box_can_have_a_gradient() => Shoot("screen-gradient", shown =>
        shown.Box(new(200, 300), new(100, 200), 0, Red, lowColor: Blue), at =>
    {
        Assert.InRange(at(new(200, 395)).R, 200, 255);
        Assert.InRange(at(new(200, 300)).R, 118, 138);
        Assert.InRange(at(new(200, 205)).B, 200, 255);
    });

    [Fact]
    public void Items_are_clipped_and_nested_clip_areas_only_get_smaller() => Shoot("screen-clip", shown =>
    {
        shown.Box(new(300, 300), new(400, 400), 0, Green);
        shown.Clip(new(300, 300), new(200, 200));
        shown.Box(new(300, 300), new(300, 300), 0, Red, turn: 45);
        shown.Clip(new(400, 300), new(100, 600));
        shown.Box(new(300, 300), new(400, 400), 0, Blue);
        shown.EndClip();
        shown.Write("WWWWWWWWWWWWWWWWWW", new(300, 250), 40, Color.White, TextAlign.Center);
        shown.EndClip();
        shown.Box(new(130, 300), new(20, 20), 0, Red);
    }, at =>
    {
        Assert.Equal(Red, at(new(205, 395)));
        Assert.Equal(Red, at(new(340, 300)));
        Assert.Equal(Blue, at(new(360, 300)));
        Assert.Equal(Blue, at(new(395, 205)));
        Assert.Equal(Red, at(new(130, 300)));
        for (var y = 240; y < 290; y++)
        {
            Assert.Equal(Green, at(new(197, y)));
            Assert.Equal(Green, at(new(403, y)));
        }
    });

    [Fact]
    public void Pictures_and_boxes_are_drawn_in_the_order_of_their_calls()
    {
        var flag = Flag(Red, Blue);
        var other = Flag(Green, Color.White);
        Shoot("screen-pictures", shown =>
        {
            shown.Box(new(200, 300), new(300, 200), 0, Green);
            shown.Show(flag, new(150, 300), new(160), 20);
            shown.Show(other, new(250, 300), new(160));
            shown.Box(new(200, 300), new(20, 20), 0, Blue);
        }, at =>
        {
            Assert.Equal(Red, at(new(100, 350)));
            Assert.Equal(Blue, at(new(100, 250)));
            Assert.Equal(Green, at(new(71, 379)));
            Assert.Equal(Green, at(new(260, 350)));
            Assert.Equal(Color.White, at(new(260, 250)));
            Assert.Equal(Blue, at(new(200, 300)));
        });
    }

    /// <summary>The first and last columns of pixels that contain text must match its measured width.</summary>
    [Theory]
    [InlineData("Hill", 24)]
    [InlineData("Hero ЖÜ \uE5CA Hill", 40)]
    public void Text_is_as_wide_as_measured(string text, float size) => Shoot($"screen-text-{size}", shown =>
    {
        shown.Box(new(400, 300), new(800, 100), 0, Blue);
        shown.Write(text, new(100, 290), size);
        shown.Box(new(100 + shown.Measure(text, size) + 2, 300), new(2, 60), 0, Red);
    }, at =>
    {
        var written = Enumerable.Range(90, 600).Where(x => Enumerable.Range(285, 40).Any(y => at(new(x, y)) is { R: > 200, G: > 200 })).ToArray();
        var end = Enumerable.Range(90, 600).First(x => at(new(x, 275)) is { R: > 200, G: < 60 });
        Assert.InRange(written[0], 100, 100 + size * 0.15f);
        Assert.InRange(end - written[^1], 1, 4 + size * 0.15f);
    });

    [Fact]
    public void Arcs_run_clockwise_and_groups_fade_and_rotate_together() => Shoot("screen-arcs", shown =>
    {
        shown.Box(new(450, 360), new(900, 720), 0, Color.Black);
        shown.Add(new(ScreenItemKind.Arc, new(150, 500), new(200)) { Color = Red, Sweep = 90, Thickness = 20 });
        shown.Add(new(ScreenItemKind.Arc, new(400, 500), new(200)) { Color = Red, Sweep = 270, Thickness = 100 });
        shown.Add(new(ScreenItemKind.Arc, new(650, 500), new(200)) { Color = Red, Sweep = 360, Thickness = 100 });
        shown.Add(new(ScreenItemKind.Box, new(150, 200), new(100)) { Color = Green, LowColor = Green, Soft = 60 });
        shown.Group(new(400, 200), opacity: 0.5f, scale: 2, turn: 90);
        shown.Box(new(400, 220), new(10, 40), 0, Color.White);
        shown.Write("left", new(400, 200), 20);
        shown.EndGroup();
        shown.Add(new(ScreenItemKind.Picture, new(650, 200), new(100)) { Color = Color.White, Picture = Flag(Green, Blue), Grey = 1 });
    }, at =>
    {
        Assert.Equal(Red, at(new(150 + 64, 500 + 64)));
        Assert.Equal(Color.Black, at(new(150 - 64, 500 + 64)));
        Assert.Equal(Color.Black, at(new(360, 540)));
        Assert.Equal(Red, at(new(440, 540)));
        Assert.Equal(Red, at(new(650, 420)));
        Assert.InRange(at(new(150, 250)).G, 80, 112);
        Assert.InRange(at(new(150, 275)).G, 1, 40);
        Assert.InRange(at(new(360, 200)).R, 120, 136);
        Assert.Equal(Color.Black, at(new(400, 290)));
        var grey = at(new(650, 230));
        Assert.True(grey.R == grey.G && grey.G == grey.B, $"{grey} is not grey.");
    });

    private static Texture Flag(Color high, Color low)
    {
        const int size = 64;
        var pixels = new byte[size * size * 4];
        for (var i = 0; i < size * size; i++)
        {
            var color = i < size * size / 2 ? high : low;
            ReadOnlySpan<byte> pixel = [color.R, color.G, color.B, color.A];
            pixel.CopyTo(pixels.AsSpan(i * 4));
        }

        return new(size, size, pixels);
    }

    private void Shoot(string name, Action<ScreenText> draw, Action<Func<Vector2, Color>> check) => screen.Run((window, world) =>
    {
        world.View.Quality = 0;
        var painter = world.Run(() => world.Place(new SceneObject("painter")).Add(new Painter { Draw = draw }));
        var colorAt = TestWindow.Shoot(window, name);
        var scale = world.View.Screen.Scale;
        world.Run(() => painter.Object.Destroy());
        world.Step(0);
        check(place => colorAt(place * scale));
    });

    private sealed class Painter : Component
    {
        public required Action<ScreenText> Draw { get; init; }

        protected override void Update() => Draw(World.View.Screen);
    }
}
