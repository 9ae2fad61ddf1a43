using System.Diagnostics;
using Borvane.Client.Inventory;
using Borvane.Client.Ui.Look;
using Borvane.Engine;
using Borvane.Game.Core;
using Borvane.Tests;
using Borvane.Tests.Gallery;

namespace Borvane.Bench;

/// <summary>
/// Measures the cost of screens without drawing: scrolling a long list, a screen on which nothing changes, and opening the
/// largest one.
/// </summary>
public sealed class ScreensBench : Bench
{
    private const int Items = 2000;
    private const int Frames = 1000;
    private const int QuietFrames = 25;

    /// <summary>In milliseconds.</summary>
    private const double LongestOpening = 30;

    public override string Name => "screens";

    public override void Run(BenchOptions options)
    {
        MeasureList();
        MeasureInventory();
        MeasureQuiet();
        MeasureOpening();
    }

    private static World MakeWorld() => new(new WorldOptions { Content = GameContent.All });

    private void MeasureList()
    {
        using var world = MakeWorld();
        var list = world.Run(() =>
        {
            var root = world.Place(new SceneObject("list")).Add(new ScreenRoot());
            var cells = new Dictionary<Button, ItemCell>();
            var made = root.Add(new ItemList<Button>
            {
                Cell = new(96, 96),
                Width = Length.Fill,
                Height = Length.Fill,
                Make = into =>
                {
                    var cell = into.AddCell();
                    cells[cell.Button] = cell;
                    return cell.Button;
                },
                Show = (button, index) =>
                {
                    cells[button].Rarity = (Rarity)(index % 7);
                    cells[button].Badge = (CellBadge)(index % 5);
                    cells[button].Amount = index % 2 == 0 ? "x12" : "";
                },
            });
            made.Reset(Items);
            return made;
        });
        void Scroll(int frame)
        {
            list.Place = frame * 15 % 12000;
            world.Step(1 / 60.0);
        }

        for (var (frame, warmUp) = (0, Stopwatch.StartNew()); warmUp.ElapsedMilliseconds < 600; frame++)
            Scroll(frame);

        var times = new Series();
        for (var frame = 0; frame < Frames; frame++)
        {
            var start = Stopwatch.GetTimestamp();
            Scroll(frame);
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }

        Print("list.frame_ms", times.Median, atMost: 0.5);
    }

    private void MeasureQuiet()
    {
        var most = 0.0;
        foreach (var screen in GalleryScreens.All)
        {
            using var world = MakeWorld();
            screen.Open(world);
            for (var frame = 0; frame < 100; frame++)
                world.Step(1 / 60.0);

            // A clock on the screen changes once a second: the lowest value is that of the frames in between.
            var allocated = double.MaxValue;
            for (var turn = 0; turn < Frames / QuietFrames; turn++)
                allocated = Math.Min(allocated, MeasureAllocated(world));

            if (allocated > 0)
                Console.Error.WriteLine($"{screen.Name} allocates {allocated} bytes in a frame.");

            most = Math.Max(most, allocated);
        }

        Print("quiet.allocated_bytes", most, atMost: 0);
    }

    private static double MeasureAllocated(World world)
    {
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var frame = 0; frame < QuietFrames; frame++)
            world.Step(1 / 60.0);

        return (GC.GetAllocatedBytesForCurrentThread() - before) / (double)QuietFrames;
    }

    /// <summary>
    /// A player with a very large inventory, who has seen all items, opens it again and goes through the perks.
    /// </summary>
    private void MeasureInventory()
    {
        using var world = MakeWorld();
        world.Run(() => InventoryScreens.Open(world.Place(new SceneObject("inventory")).Add(new ScreenRoot()), static () => { }, Items));
        world.Run(InventoryScreens.LookAtAll);
        Wait();
        var openings = new Series();
        for (var turn = 0; turn < 20; turn++)
        {
            // The backend's response arrives during the first frames.
            openings.Add(Measure(() => world.Run(() => InventoryScreens.Show(InventoryTab.Perks))));
            openings.Add(Measure(() => world.Run(InventoryScreens.Fetch)));
            Wait();
            world.Run(() => world.Scenes.FindComponent<InventoryView>()!.Cancel());
            Wait();
        }

        Print("inventory.open_ms", openings.Percentile(75), atMost: LongestOpening);
        var leavings = new Series();
        for (var turn = 0; turn < 5; turn++)
        {
            world.Run(() => InventoryScreens.Show(InventoryTab.Perks));
            Wait();
            for (var change = 0; change < 10; change++)
                world.Run(InventoryScreens.Fetch);

            world.Run(() => world.Scenes.FindComponent<InventoryView>()!.Cancel());
            leavings.Add(Wait());
        }

        Print("inventory.leave_ms", leavings.Percentile(75), atMost: LongestOpening);
        world.Run(() => InventoryScreens.Show(InventoryTab.Perks));
        Wait();
        var grid = world.Scenes.FindComponent<ItemList<Button>>()!;
        var frames = new Series();
        for (var frame = 0; frame < Frames; frame++)
        {
            grid.Place = frame * 15 % 6000;
            frames.Add(Measure(() => world.Step(1 / 60.0)));
        }

        Print("inventory.slow_frame_ms", frames.Percentile(95), atMost: 2);

        // Returns the time of the slowest frame.
        double Wait()
        {
            var slowest = 0.0;
            for (var frame = 0; frame < 30; frame++)
                slowest = Math.Max(slowest, Measure(() => world.Step(1 / 60.0)));

            return slowest;
        }
    }

    /// <summary>Returns the CPU time in milliseconds, which doesn't depend on other programs.</summary>
    private static double Measure(Action work)
    {
        var start = CoreTime.Now;
        work();
        return (CoreTime.Now - start) * 1000;
    }

    /// <summary>
    /// Measures opening each screen for the first time in a new world, but not in the process, so that its code is compiled.
    /// </summary>
    private void MeasureOpening()
    {
        var longest = 0.0;
        foreach (var screen in GalleryScreens.All)
        {
            var times = new Series();
            var coreTimes = new Series();
            for (var turn = 0; turn < 20; turn++)
            {
                using var world = MakeWorld();
                world.Step(1 / 60.0);
                var core = CoreTime.Now;
                var start = Stopwatch.GetTimestamp();
                screen.Open(world);
                world.Step(1 / 60.0);
                times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
                coreTimes.Add((CoreTime.Now - core) * 1000);
            }

            // The CPU time is also printed, as the elapsed time says little on a busy machine.
            if (times.Median > LongestOpening)
                Console.Error.WriteLine($"{screen.Name} opens in {times.Median:0} ms, with {coreTimes.Median:0} ms of processor time.");

            longest = Math.Max(longest, times.Median);
        }

        Print("open.ms", longest, atMost: LongestOpening);
    }
}
