using Borvane.Engine;

namespace Borvane.Tests.Engine;

public sealed class MotionTests : IDisposable
{
    private const float Frame = 0.125f;
    private readonly World world = new();
    private readonly List<string> events = [];
    private readonly Director director;
    private readonly SceneObject title;

    public MotionTests()
    {
        var root = new SceneObject("Panel");
        title = root.AddChild("Header").AddChild("Title");
        director = root.Add(new Director());
        world.Place(root);
    }

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData(TimelineEnd.None, "0 0.5 1 1 1 1", false, 0)]
    [InlineData(TimelineEnd.Hold, "0 0.5 1 1 1 1", false, 0.5f)]
    [InlineData(TimelineEnd.Loop, "0 0.5 1 1 0 0.5", true, 0.25f)]
    public void A_timeline_moves_its_objects_and_ends_as_configured(TimelineEnd end, string positions, bool isPlaying, float time)
    {
        var places = new List<float>();
        world.Run(() => director.Play(Slide(), end));
        for (var frame = 0; frame < 6; frame++)
        {
            places.Add(title.LocalPosition.X);
            world.Step(Frame);
        }

        Assert.Equal(positions, string.Join(' ', places));
        Assert.Equal(isPlaying, director.IsPlaying);
        Assert.Equal(time, director.Time);
    }

    [Fact]
    public void A_wait_for_a_director_ends_even_if_its_timeline_is_skipped_hidden_or_never_played()
    {
        Wait("never played");
        world.Step(Frame);

        Play("played");
        Step(4);
        Assert.Equal(["never played"], events);
        world.Step(Frame);
        Assert.Equal("played", events[^1]);

        Play("skipped");
        world.Step(Frame);
        director.Time = director.Duration;
        world.Step(Frame);
        Assert.Equal("skipped", events[^1]);

        Play("hidden");
        world.Step(Frame);
        director.Object.IsActive = false;
        world.Step(Frame);
        Assert.Equal("hidden", events[^1]);

        Play("played while hidden");
        world.Step(Frame);
        Assert.Equal("played while hidden", events[^1]);
    }

    [Fact]
    public void Cues_are_raised_when_they_are_played_and_not_when_they_are_skipped()
    {
        var timeline = Slide().Cue(0, _ => events.Add("begin")).Cue(0.3f, _ => events.Add("late"));
        world.Run(() => director.Play(timeline));
        Step(2);
        Assert.Equal(["begin"], events);
        world.Step(Frame);
        Assert.Equal(["begin", "late"], events);

        world.Run(() => director.Play(timeline));
        director.Time = director.Duration;
        director.Evaluate();
        Step(2);
        Assert.Equal(["begin", "late", "begin"], events);
    }

    [Fact]
    public void A_tween_plays_forwards_and_backwards_and_ends_with_its_owner()
    {
        var shown = 0f;
        var tween = new Tween(director, 0.5f, part => shown = part, Ease.Linear) { Delay = 0.25f, Arrived = () => events.Add($"{shown}") };
        tween.Restart();
        Step(2);
        Assert.Equal(0, shown);
        Step(2);
        Assert.Equal(0.5f, shown);
        tween.PlayBackwards();
        Step(1);
        Assert.Equal(0.25f, shown);
        tween.PlayForwards();
        Step(4);
        tween.PlayBackwards();
        Step(5);
        Assert.Equal(["1", "0"], events);
        Assert.False(tween.IsPlaying);

        tween.PlayForwards();
        director.Object.Destroy();
        Step(9);
        Assert.Equal((0.25f, 2), (shown, events.Count));
    }

    private static Timeline Slide() => new Timeline(0.5f)
        .Move("Header/Title", 0, 0.25f, (moved, part) => moved.LocalPosition = new(part, 0, 0), Ease.Linear);

    private void Play(string name)
    {
        world.Run(() => director.Play(Slide()));
        Wait(name);
    }

    private void Wait(string name) => world.Run(() => director.HasCompletedAsync().Subscribe(_ => events.Add(name)));

    private void Step(int frames)
    {
        for (var i = 0; i < frames; i++)
            world.Step(Frame);
    }
}
