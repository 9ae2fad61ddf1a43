using Borvane.Engine;
using Borvane.Tests.Gallery;

namespace Borvane.Tests.Client;

/// <summary>Whoever has no pointer gets everywhere too: arrow keys, cross and stick take the same steps.</summary>
public sealed class ScreenKeysTests : IDisposable
{
    private static readonly Vector2[] Ways = [Vector2.UnitX, -Vector2.UnitX, Vector2.UnitY, -Vector2.UnitY];

    public static readonly TheoryData<string> Names = ScreenFitTests.Names;

    private readonly World world = new(new WorldOptions { Content = GameContent.All });

    public void Dispose() => world.Dispose();

    [Theory]
    [MemberData(nameof(Names))]
    public void Keys_reach_everything_that_the_pointer_does(string name)
    {
        var open = GalleryScreens.All.Single(shown => shown.Name == name).Open(world);
        var keys = new TestKeys(world);
        for (var frame = 0; frame < 20; frame++)
            world.Step(0.05);

        var wanted = new List<Control>();
        Collect(open.Get<ScreenRoot>()!, world.View.Screen.Size, wanted);
        if (wanted.Count == 0)
            return;

        keys.Steer(-Vector2.UnitY);
        var reached = new HashSet<SceneObject>();
        var next = new Queue<SceneObject>([world.Selection.Selected!]);
        while (next.TryDequeue(out var place))
        {
            if (!reached.Add(place))
                continue;

            foreach (var way in Ways)
            {
                world.Run(() => world.Selection.Select(place));
                keys.Steer(way);
                next.Enqueue(world.Selection.Selected!);
            }
        }

        Assert.Empty(wanted.Where(control => !reached.Contains(control.Object)).Select(control => $"{control.Object.Parent?.Name}/{control}"));
    }

    /// <summary>Those that can be pressed without scrolling.</summary>
    private static void Collect(Widget widget, Vector2 window, List<Control> into)
    {
        if (widget is Control { Reacts: true } control && IsSeen(control, window))
            into.Add(control);

        foreach (var inside in widget.Inside)
            Collect(inside, window, into);
    }

    private static bool IsSeen(Control control, Vector2 window)
    {
        var middle = control.Area.Middle;
        for (var around = control.Outside; around is not null; around = around.Outside)
        {
            if (around is Scroll && !around.Area.Contains(middle))
                return false;
        }

        return new Area(Vector2.Zero, window).Contains(middle);
    }
}
