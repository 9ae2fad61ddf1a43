using System.Reactive.Linq;
using System.Reactive.Subjects;
using Borvane.Engine;
using WQZ.Utility;

namespace Borvane.Tests.Foundation;

public sealed class RxExtensionsTests : IDisposable
{
    private readonly World world = new();
    private readonly List<string> events = [];

    public void Dispose() => world.Dispose();

    [Fact]
    public void FirstTrue_completes_with_the_first_true_and_fails_without_one()
    {
        new[] { false, false, true, true }.ToObservable().FirstTrue().Subscribe(value => events.Add($"{value}"), () => events.Add("end"));
        Observable.Return(false).FirstTrue().Subscribe(_ => { }, error => events.Add(error.GetType().Name));

        Assert.Equal(["True", "end", "InvalidOperationException"], events);
    }

    [Fact]
    public void WhenChanged_emits_a_list_when_its_items_change()
    {
        var perks = new ReactiveCollection<int>([1, 2, 3]);
        perks.WhenChanged().Subscribe(list => events.Add(string.Join(' ', list)));

        perks.Add(4);
        perks.Move(0, 3);
        perks[0] = 9;
        perks.Clear();

        Assert.Equal(["1 2 3", "1 2 3 4", "9 3 4 1", ""], events);
    }

    [Fact]
    public void A_timer_backs_off_and_then_times_out()
    {
        world.Run(() => RxExtensions.ExponentialTimer(2, 3).Subscribe(_ => LogTime("tick"), error => LogTime(error.GetType().Name)));

        Run(seconds: 10);

        Assert.Equal(["tick at 1", "tick at 1", "tick at 8", "TimeoutException at 8"], events);
        Assert.Throws<ArgumentOutOfRangeException>(() => RxExtensions.ExponentialTimer(-2, 1));
    }

    [Theory]
    [InlineData(3, "request at 1, request at 1, request at 4, 3 at 4")]
    [InlineData(99, "request at 1, request at 1, request at 4, request at 11, 4 at 11")]
    public void A_request_is_repeated_until_its_result_is_accepted(int firstAccepted, string expected)
    {
        var response = 0;
        var request = Observable.Defer(() =>
        {
            LogTime("request");
            return Observable.Return(++response);
        });
        world.Run(() => request.RepeatWithBackOffWhen(value => value < firstAccepted, 4).Subscribe(value => LogTime($"{value}")));

        Run(seconds: 15);

        Assert.Equal(expected, string.Join(", ", events));
    }

    [Fact]
    public void An_operation_is_emitted_each_frame_until_it_ends()
    {
        var download = new AsyncOperation<string>();
        world.Run(() => download.ToObservable().Subscribe(operation => events.Add($"{operation.Progress}"), () => events.Add("end")));
        download.Report(0.5f);
        world.Step(1);
        world.Run(() => download.Succeed("map"));
        world.Step(1);

        var lost = new AsyncOperation();
        world.Run(() => lost.ToObservable().Subscribe(_ => events.Add("value"), error => events.Add(error.Message)));
        world.Run(() => lost.Fail(new IOException("cut")));

        Assert.Equal(["0", "0.5", "1", "end", "cut"], events);
    }

    [Fact]
    public void A_scene_operation_is_emitted_four_times_a_second_or_only_at_its_end_if_it_reports_progress()
    {
        var unload = new AsyncOperation();
        var progress = new List<float>();
        world.Run(() =>
        {
            unload.AsObservableWithProgressUpdates("Lobby").Subscribe(operation => LogTime($"{operation.SceneName}"), () => LogTime("end"));
            unload.AsObservableWithProgressUpdates("Lobby", new Listener(progress)).Subscribe(_ => LogTime("done"));
        });

        for (var i = 0; i < 8; i++)
        {
            if (i == 5)
                world.Run(unload.Succeed);

            world.Step(0.125);
        }

        Assert.Equal(["Lobby at 0", "Lobby at 0.25", "Lobby at 0.5", "Lobby at 0.75", "end at 0.75", "done at 0.75"], events);
        Assert.Equal([0, 0, 0, 0, 0, 0, 1], progress);
    }

    [Fact]
    public void FromEventAction_subscribes_to_the_event_before_it_runs_the_action()
    {
        Action<int>? connected = null;
        var stream = ObservableUtility.FromEventAction<int>(handler => connected += handler, handler => connected -= handler, () => connected!(7));

        stream.Subscribe(value => events.Add($"{value}")).Dispose();

        Assert.Equal(["7"], events);
        Assert.Null(connected);
    }

    [Fact]
    public void A_button_is_enabled_while_its_command_can_execute()
    {
        var button = new TestButton();
        var canPlay = new Subject<bool>();
        var binding = button.BindToOnClick(canPlay, _ => events.Add("play"));

        button.Click();
        canPlay.OnNext(false);
        Assert.False(button.IsInteractable);
        button.Click();
        canPlay.OnNext(true);
        binding.Dispose();
        button.Click();

        Assert.True(button.IsInteractable);
        Assert.Equal(["play"], events);
    }

    private void LogTime(string what) => events.Add($"{what} at {world.Clock.Time}");

    private void Run(int seconds)
    {
        for (var i = 0; i < seconds; i++)
            world.Step(1);
    }

    private sealed class Listener(List<float> events) : IProgress<float>
    {
        public void Report(float value) => events.Add(value);
    }
}
