using Borvane.Engine;
using Borvane.Tests.Gallery;

namespace Borvane.Tests.Client;

/// <summary>
/// Checks the layout of every screen of the gallery in windows of all shapes: with its own texts, with longer ones, and with
/// right-to-left ones.
/// </summary>
public sealed class ScreenFitTests : IDisposable
{
    internal static readonly Vector2[] Windows = [new(1280, 720), new(1920, 1080), new(2560, 1440), new(1024, 768), new(1280, 1024), new(3440, 1440)];

    internal static readonly (string Name, Func<string, string> Change, bool MayCut)[] Texts =
    [
        ("own texts", text => text, false),
        ("texts twice as long", text => text.Any(char.IsLetter) ? $"{text} {text}" : text, true),
        ("right-to-left texts", text => string.Concat(text.Select(letter => char.IsLetter(letter) ? (char)('א' + letter % 27) : letter)), true),
    ];

    public static readonly TheoryData<string> Names = [.. GalleryScreens.All.Where(shown => !shown.IsBoard).Select(shown => shown.Name)];

    private readonly World world = new(new WorldOptions { Content = GameContent.All });

    public void Dispose() => world.Dispose();

    [Theory]
    [MemberData(nameof(Names))]
    public void Nothing_is_cut_off_or_overlaps(string name)
    {
        var faults = new List<string>();
        foreach (var size in Windows)
        {
            foreach (var (words, change, mayCut) in Texts)
            {
                world.View.ScreenSize = size;
                var open = GalleryScreens.All.Single(shown => shown.Name == name).Open(world);
                var root = open.Get<ScreenRoot>()!;

                // Some start with a dialog or an animation.
                for (var frame = 0; frame < 30; frame++)
                    world.Step(0.1);

                world.Run(() => ScreenFit.Change(root, change));
                world.Step(0);
                faults.AddRange(ScreenFit.FindFaults(root, mayCut).Select(fault => $"{size.X}x{size.Y}, {words}: {fault}"));
                world.Run(open.Destroy);
                world.Step(0);
            }
        }

        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    /// <summary>Rows wrap depending on the width, so every width has to be checked.</summary>
    [Theory]
    [MemberData(nameof(Names))]
    public void Nothing_is_cut_off_or_overlaps_at_any_window_size(string name)
    {
        var open = GalleryScreens.All.Single(shown => shown.Name == name).Open(world);
        var root = open.Get<ScreenRoot>()!;
        for (var frame = 0; frame < 30; frame++)
            world.Step(0.1);

        var faults = new List<string>();
        foreach (var height in (ReadOnlySpan<int>)[600, 720, 768, 900, 1024, 1080, 1200, 1440])
        {
            for (var width = Math.Max(640, height); width <= height * 24 / 10; width += 37)
            {
                world.View.ScreenSize = new(width, height);
                world.Step(0);
                faults.AddRange(ScreenFit.FindFaults(root, mayCut: false).Select(fault => $"{width}x{height}: {fault}"));
            }
        }

        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }
}
