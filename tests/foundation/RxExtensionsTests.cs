using System.Reactive.Linq;
using System.Reactive.Subjects;
using Borvane.Engine;
using WQZ.Utility;

namespace Borvane.Tests.Foundation;

public sealed class RxExtensionsTests : IDisposable
{
    private readonly World world = new();
    private readonly List<string> heard = [];

    public void Dispose() => world.Dispose();

    [Fact]
    public void FirstTrue_completes_with_the_first_true_and_fails_without_one()
    {
        new[] { false, false, true, true }.ToObservable().FirstTrue().Subscribe(value => heard.Add($"{value}"), () => heard.Add("end"));
        Observable.Return(false).FirstTrue().Subscribe(_ => { }, error => heard.Add(error.GetType().Name));

        Assert.Equal(["True", "end", "InvalidOperationException"], heard);
    }

    [Fact]
    public void WhenChanged_reports_a_list_when_its_items_change()
    {
        var perks = new ReactiveCollection<int>([1, 2, 3]);
        perks.WhenChanged().Subscribe(list => heard.Add(string.Join(' ', list)));

        perks.Add(4);
        perks.Move(0, 3);
        perks[0] = 9;
        perks.Clear();

        Assert.Equal(["1 2 3", "1 2 3 4", "9 3 4 1", ""], heard);
    }

    [Fact]
    public void A_timer_backs_off_and_then_times_out()
    {
        world.Run(() => RxExtensions.ExponentialTimer(2, 3).Subscribe(_ => HearTime("tick"), error => HearTime(error.GetType().Name)));

        Run(seconds: 10);

        Assert.Equal(["tick at 1", "tick at 1", "tick at 8", "TimeoutException at 8"], heard);
        Assert.Throws<ArgumentOutOfRangeException>(() => RxExtensions.ExponentialTimer(-2, 1));
    }

    [Theory]
    [InlineData(3, "ask at 1, ask at 1, ask at 4, 3 at 4")]
    [InlineData(99, "ask at 1, ask at 1, ask at 4, ask at 11, 4 at 11")]
    public void A_request_is_repeated_until_its_result_is_accepted(int goodAnswer, string expected)
    {
        var answer = 0;
        var question = Observable.Defer(() =>
        {
            HearTime("ask");
            return Observable.Return(++answer);
        });
        world.Run(() => question.RepeatWithBackOffWhen(value => value < goodAnswer, 4).Subscribe(value => HearTime($"{value}")));

        Run(seconds: 15);

        Assert.Equal(expected, string.Join(", ", heard));
    }

    [Fact]
    public void An_operation_is_reported_each_frame_until_it_ends()
    {
        var download = new AsyncOperation<string>();
        world.Run(() => download.ToObservable().Subscribe(operation => heard.Add($"{operation.Progress}"), () => heard.Add("end")));
        download.Report(0.5f);
        world.Step(1);
        world.Run(() => download.Succeed("map"));
        world.Step(1);

        var lost = new AsyncOperation();
        world.Run(() => lost.ToObservable().Subscribe(_ => heard.Add("value"), error => heard.Add(error.Message)));
        world.Run(() => lost.Fail(new IOException("cut")));

        Assert.Equal(["0", "0.5", "1", "end", "cut"], heard);
    }

    [Fact]
    public void An_operation_on_a_scene_is_reported_four_times_a_second_or_by_its_progress()
    {
        var unload = new AsyncOperation();
        var progress = new List<float>();
        world.Run(() =>
        {
            unload.AsObservableWithProgressUpdates("Lobby").Subscribe(operation => HearTime($"{operation.SceneName}"), () => HearTime("end"));
            unload.AsObservableWithProgressUpdates("Lobby", new Listener(progress)).Subscribe(_ => HearTime("done"));
        });

        for (var i = 0; i < 8; i++)
        {
            if (i == 5)
                world.Run(unload.Succeed);

            world.Step(0.125);
        }

        Assert.Equal(["Lobby at 0", "Lobby at 0.25", "Lobby at 0.5", "Lobby at 0.75", "end at 0.75", "done at 0.75"], heard);
        Assert.Equal([0, 0, 0, 0, 0, 0, 1], progress);
    }

    [Fact]
    public void An_event_raised_by_the_action_itself_is_received()
    {
        Action<int>? connected = null;
        var stream = ObservableUtility.FromEventAction<int>(handler => connected += handler, handler => connected -= handler, () => connected!(7));

        stream.Subscribe(value => heard.Add($"{value}")).Dispose();

        Assert.Equal(["7"], heard);
        Assert.Null(connected);
    }

    [Fact]
    public void A_button_is_enabled_while_its_command_can_execute()
    {
        var button = new TestButton();
        var canPlay = new Subject<bool>();
        var binding = button.BindToOnClick(canPlay, _ => heard.Add("play"));

        button.Click();
        canPlay.OnNext(false);
        Assert.False(button.IsInteractable);
        button.Click();
        canPlay.OnNext(true);
        binding.Dispose();
        button.Click();

        Assert.True(button.IsInteractable);
        Assert.Equal(["play"], heard);
    }

    private void HearTime(string what) => heard.Add($"{what} at {world.Clock.Time}");

    private void Run(int seconds)
    {
        for (var i = 0; i < seconds; i++)
            world.Step(1);
    }

    private sealed class Listener(List<float> heard) : IProgress<float>
    {
        public void Report(float value) => heard.Add(value);
    }
}
