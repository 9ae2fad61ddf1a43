using System.Reactive;
using System.Reactive.Linq;
using System.Reactive.Subjects;
using Borvane.Client.Ui;
using Borvane.Engine;

namespace Borvane.Tests.Client;

public sealed class PresentationStreamTests : IDisposable
{
    private readonly World world = new();
    private readonly List<string> events = [];

    public void Dispose() => world.Dispose();

    [Fact]
    public void SwitchFirst_ignores_streams_that_arrive_while_another_one_runs()
    {
        var streams = new Subject<IObservable<string>>();
        var (a, b, c) = (new Subject<string>(), new Subject<string>(), new Subject<string>());
        streams.SwitchFirst().Subscribe(events.Add);

        streams.OnNext(a);
        streams.OnNext(b);
        a.OnNext("a");
        b.OnNext("b");
        a.OnCompleted();
        b.OnNext("b");
        streams.OnNext(c);
        c.OnNext("c");

        Assert.Equal(["a", "c"], events);
    }

    [Fact]
    public void A_queued_command_runs_once_after_the_running_one_has_ended()
    {
        var isRunning = new ReactiveProperty<bool>(true);
        var command = new AsyncReactiveCommand<string>(isRunning: isRunning);
        command.Subscribe(name =>
        {
            events.Add(name);
            return Observable.Return(Unit.Default);
        });

        world.Run(() =>
        {
            command.ExecuteQueue("first");
            command.ExecuteQueue("given up").Dispose();
            Assert.Empty(events);
            isRunning.Value = false;
            isRunning.Value = true;
            isRunning.Value = false;
        });

        Assert.Equal(["first"], events);
    }

    [Fact]
    public void An_animated_panel_is_visible_only_while_it_plays()
    {
        var panel = new SceneObject("Logo") { IsActive = false };
        var animation = panel.Add(new TimelineAnimatedPanel { Director = panel.Add(new Director { Timeline = new Timeline(1) }) });
        world.Place(panel);

        Play();
        Step(9);
        Assert.True(animation.IsPlaying);
        Step(2);
        Assert.Equal((false, "over"), (animation.IsPlaying, Assert.Single(events)));

        Play();
        Step(2);
        animation.ForceComplete();
        Step(1);
        Assert.Equal((false, 2), (animation.IsPlaying, events.Count));

        var playing = Play();
        Step(2);
        playing.Dispose();
        Assert.Equal((false, 2), (animation.IsPlaying, events.Count));

        IDisposable Play() => world.Run(() => animation.PlayAnimation().Subscribe(_ => events.Add("over")));
    }

    private void Step(int frames)
    {
        for (var i = 0; i < frames; i++)
            world.Step(0.1);
    }
}
