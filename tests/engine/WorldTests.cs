using System.Reactive.Concurrency;
using System.Reactive.Linq;
using System.Runtime.CompilerServices;
using Borvane.Engine;

namespace Borvane.Tests.Engine;

public sealed class WorldTests
{
    private static readonly WorldLocal<List<string>> Notes = new(() => []);

    [Fact]
    public void Two_worlds_step_side_by_side_and_share_nothing()
    {
        using var first = new World();
        using var second = new World();
        first.Updates.Add(_ => Notes.Value.Add("first"));
        second.Updates.Add(_ =>
        {
            Notes.Value.Add("second");
            first.Run(() => Notes.Value.Add("visited"));
        });

        first.Step(0.5);
        second.Step(0.25);

        Assert.Equal(["first", "visited"], first.Run(() => Notes.Value));
        Assert.Equal(["second"], second.Run(() => Notes.Value));
        Assert.Equal((0.5, 0.25), (first.Clock.Time, second.Clock.Time));
        Assert.Throws<InvalidOperationException>(() => World.Current);
    }

    [Fact]
    public void Timers_use_the_clock_of_the_world()
    {
        using var world = new World();
        var fired = new List<string>();
        Observable.Interval(TimeSpan.FromSeconds(1), world.Scheduler).Subscribe(count => fired.Add($"{count} at {world.Clock.Time}"));
        Observable.Timer(TimeSpan.Zero, world.Scheduler).Subscribe(_ => fired.Add("soon"));
        Observable.Return("late").Delay(TimeSpan.FromSeconds(1.5), world.Scheduler).Subscribe(fired.Add);
        Observable.Timer(world.Scheduler.Now.AddSeconds(30), world.Scheduler).Subscribe(_ => fired.Add($"absolute at {world.Clock.Time}"));

        Assert.Empty(fired);
        for (var i = 0; i < 5; i++)
            world.Step(0.5);

        Assert.Equal(["soon", "0 at 1", "late", "1 at 2"], fired);
        while (world.Clock.Time < 35)
            world.Step(0.5);

        Assert.Contains("absolute at 30", fired);
    }

    [Fact]
    public void A_cancelled_timer_releases_its_references_at_once()
    {
        using var world = new World();
        var reference = Cancel();
        GC.Collect();
        Assert.False(reference.IsAlive);

        [MethodImpl(MethodImplOptions.NoInlining)]
        WeakReference Cancel()
        {
            var match = new object();
            world.Scheduler.Schedule(TimeSpan.FromHours(1), () => GC.KeepAlive(match)).Dispose();
            world.Scheduler.SchedulePeriodic(match, TimeSpan.FromHours(1), same => same).Dispose();
            return new(match);
        }
    }

    [Fact]
    public void A_scene_can_be_loaded_again_in_the_frame_in_which_it_is_unloaded()
    {
        using var world = new World(new WorldOptions { Scenes = [new("Map", scene => scene.Place("tree"))] });
        world.Scenes.Load("Map", SceneLoadMode.Additive);
        world.Step(0.1);
        var old = world.Scenes.Find("Map")!;

        var unload = world.Scenes.Unload("Map");
        Assert.False(world.Scenes.IsLoaded("Map"));
        var load = world.Scenes.Load("Map", SceneLoadMode.Additive);
        world.Step(0.1);

        Assert.Equal((true, true), (unload.IsDone, load.IsDone));
        Assert.NotSame(old, Assert.Single(world.Scenes.Loaded));
        Assert.Single(world.Scenes.Find("Map")!.Objects);
    }

    [Fact]
    public void Objects_created_while_a_scene_loads_belong_to_that_scene()
    {
        using var world = new World(new WorldOptions
        {
            Scenes = [new("Loading", _ => { }), new("Map", scene => scene.Place("gardener").Add(new Gardener()))],
        });
        world.Scenes.Load("Loading");
        world.Step(0.1);
        world.Scenes.Load("Map", SceneLoadMode.Additive);
        world.Step(0.1);

        Assert.Equal("Loading", world.Scenes.Active.Name);
        Assert.Equal(["gardener", "tree"], world.Scenes.Find("Map")!.Objects.Select(each => each.Name));
    }

    private sealed class Gardener : Component
    {
        protected override void Created() => World.Place(new SceneObject("tree"));
    }

    [Fact]
    public async Task An_await_continues_in_its_world()
    {
        using var world = new World();
        var seen = new TaskCompletionSource<World?>();
        var outside = new TaskCompletionSource();
        _ = world.Run(async () =>
        {
            await outside.Task;
            seen.SetResult(World.CurrentOrNone);
        });

        outside.SetResult();
        world.Step(0.1);

        Assert.Same(world, await seen.Task);
    }

    [Theory]
    [InlineData(30, 1 / 30.0, 30, 30)]
    [InlineData(30, 1 / 60.0, 60, 30)]
    [InlineData(30, 1 / 144.0, 144, 30)]
    [InlineData(30, 2.0, 1, 10)]
    [InlineData(0, 0.25, 4, 4)]
    public void Frames_are_divided_into_even_ticks(double rate, double frame, int frames, int ticks)
    {
        using var world = new World();
        world.Ticks.Rate = rate;

        for (var i = 0; i < frames; i++)
            world.Step(frame);

        Assert.Equal((uint)ticks, world.Ticks.Tick);
    }

    [Fact]
    public void All_listeners_of_a_load_are_notified_of_its_end_even_if_one_throws()
    {
        using var world = new World(new WorldOptions { Scenes = [new SceneTemplate("Village", _ => { })] });
        var load = world.Scenes.Load("Village");
        var notified = 0;
        load.Completed += _ => throw new InvalidOperationException("broken");
        load.Completed += _ => notified++;

        world.Step(0.1);
        load.Completed += _ => notified++;

        Assert.Equal(2, notified);
    }

    [Fact]
    public void A_log_file_has_timestamps_and_one_that_can_not_be_written_only_causes_a_warning()
    {
        var folder = Directory.CreateTempSubdirectory().FullName;
        var file = Path.Combine(folder, "server-7770.log");
        using (var world = new World())
        {
            world.Log.AlsoTo(file);
            world.Step(61);
            world.Log.Info("A player has left.");
            world.Log.AlsoTo(folder);
        }

        Assert.StartsWith(
            "01-01-2026 12:01:01 Information WorldTests: A player has left.\n01-01-2026 12:01:01 Warning Log: ",
            File.ReadAllText(file).ReplaceLineEndings("\n"));
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Logged_input_can_not_forge_lines_or_send_terminal_commands()
    {
        var folder = Directory.CreateTempSubdirectory();
        var file = Path.Combine(folder.FullName, "server-7770.log");
        using (var world = new World())
        {
            world.Log.AlsoTo(file);
            world.Log.Info($"A client connects: \u001b[2J\r\n01-01-2026 12:00:00 Error Server: All is lost.{new string('x', 100_000)}");
        }

        var lines = File.ReadAllLines(file);
        Assert.Equal("01-01-2026 12:00:00 Information WorldTests: A client connects: ?[2J", lines[0]);
        Assert.StartsWith("    01-01-2026", lines[1]);
        Assert.InRange(lines[1].Length, 100, 11_000);
        folder.Delete(recursive: true);
    }

    [Fact]
    public void The_size_of_log_files_is_limited()
    {
        var folder = Directory.CreateTempSubdirectory();
        using (var world = new World())
        {
            world.Log.AlsoTo(Path.Combine(folder.FullName, "server-7770.log"), longest: 1000);
            for (var call = 0; call < 500; call++)
                world.Log.Info($"A client connects: {call}");

            Assert.InRange(folder.GetFiles().Sum(file => file.Length), 1000, 2200);
            Assert.Contains("A client connects: 499", string.Concat(folder.GetFiles().Select(file => File.ReadAllText(file.FullName))));

            // A full disk doesn't stop the match.
            world.Log.AlsoTo("/dev/full");
            world.Log.Info("This line can't be written.");
        }

        folder.Delete(recursive: true);
    }

    [Fact]
    public void A_truncated_settings_file_is_kept_and_the_game_starts_with_defaults()
    {
        var folder = Directory.CreateTempSubdirectory().FullName;
        using (var world = new World(new WorldOptions { DataFolder = folder }))
            world.Settings.Set("region", "eu-central-1");

        var file = Path.Combine(folder, "settings.json");
        var whole = File.ReadAllText(file);
        File.WriteAllText(file, whole[..^5]);
        using (var world = new World(new WorldOptions { DataFolder = folder }))
            Assert.Equal("none", world.Settings.Get("region", "none"));

        Assert.Equal(whole[..^5], File.ReadAllText(file + ".damaged"));
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Settings_that_can_not_be_saved_are_logged_once()
    {
        var taken = Path.GetTempFileName();
        var warnings = new List<string>();
        using (var world = new World(new WorldOptions { DataFolder = taken }))
        {
            world.Log.Written += line => warnings.Add(line.Text);
            world.Settings.Set("region", "eu");
            world.Settings.Save();
        }

        Assert.StartsWith("The settings can't be saved: ", Assert.Single(warnings));
        File.Delete(taken);
    }

    [Theory]
    [InlineData("null")]
    [InlineData("\"loud\"")]
    [InlineData("\"NaN\"")]
    [InlineData("{\"a\":1}")]
    public void A_damaged_setting_is_reported_and_the_others_are_kept(string damaged)
    {
        var folder = Directory.CreateTempSubdirectory().FullName;
        var file = Path.Combine(folder, "settings.json");
        File.WriteAllText(file, $$"""{"volume":{{damaged}},"mood":"2","region":"eu"}""");
        using (var world = new World(new WorldOptions { DataFolder = folder }))
        {
            var warnings = new List<string>();
            world.Log.Written += line => warnings.Add(line.Text);

            Assert.Equal((-3f, DayOfWeek.Tuesday, "eu"),
                (world.Settings.Get("volume", -3f), world.Settings.Get("mood", DayOfWeek.Sunday), world.Settings.Get("region", "")));
            Assert.Contains(file, Assert.Single(warnings));
            Assert.Contains(damaged.Trim('"'), warnings[0]);
            world.Settings.Set("volume", 1.5f);
        }

        using (var world = new World(new WorldOptions { DataFolder = folder }))
            Assert.Equal((1.5f, "eu"), (world.Settings.Get("volume", 0f), world.Settings.Get("region", "")));

        Directory.Delete(folder, recursive: true);
    }
}
