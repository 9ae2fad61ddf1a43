using System.Reactive.Disposables;
using System.Reactive.Linq;
using System.Reactive.Subjects;
using Borvane.Engine;
using Borvane.Game.Core;

namespace Borvane.Tests.Game;

public sealed class StateMachineTests : IDisposable
{
    private readonly World world = new();
    private readonly List<string> log = [];
    private readonly Dictionary<char, Func<IObservable<char>>> states = [];
    private readonly StateMachine<char> machine;
    private Exception? failure;

    public StateMachineTests()
    {
        world.Log.Written += line => log.Add(line.Text);
        machine = new('-', name => states.TryGetValue(name, out var enter) ? new Visit(name, enter) : null);
        machine.Failed += error => failure = error;
    }

    public void Dispose() => world.Dispose();

    [Fact]
    public void The_last_value_of_a_state_selects_the_next_and_short_states_are_passed_in_one_call()
    {
        var a = new Subject<char>();
        states['b'] = () => Observable.Return('c');
        states['c'] = () => Observable.Return('d');
        states['d'] = () => Observable.Never<char>();
        Start('a', () => a);
        world.Run(() =>
        {
            a.OnNext('x');
            a.OnNext('b');
            Assert.Equal('a', machine.State.Value);
            a.OnCompleted();
        });

        Assert.Equal('d', machine.State.Value);
        Assert.Equal(["- to a", "a to b", "b to c", "c to d"], log);
    }

    [Fact]
    public void A_state_is_created_before_the_last_one_ends_and_subscribed_after_it_was_published()
    {
        var order = new List<string>();
        var a = new Subject<char>();
        states['b'] = () =>
        {
            order.Add("created");
            return Observable.Create<char>(_ =>
            {
                order.Add("subscribed");
                return Disposable.Empty;
            });
        };
        Start('a', () => a.Finally(() => order.Add("ended")));
        world.Run(() =>
        {
            machine.State.Skip(1).Subscribe(_ => order.Add("published"));
            a.OnNext('b');
            a.OnCompleted();
        });

        Assert.Equal(["created", "ended", "published", "subscribed"], order.Distinct());
    }

    [Fact]
    public void A_stopped_machine_changes_no_state()
    {
        var a = new Subject<char>();
        states['b'] = () => Observable.Never<char>();
        var running = Start('a', () => a);
        world.Run(running.Dispose);
        Assert.False(a.HasObservers);
        Assert.Equal('a', machine.State.Value);
    }

    [Theory]
    [InlineData("ends without a value")]
    [InlineData("fails")]
    [InlineData("can't be entered")]
    public void A_state_without_a_successor_stops_the_machine_with_a_message(string how)
    {
        states['b'] = () => how switch
        {
            "fails" => Observable.Throw<char>(new IOException(how)),
            "can't be entered" => throw new IOException(how),
            _ => Observable.Empty<char>(),
        };
        Start('a', () => Observable.Return('b'));
        Assert.NotNull(failure);
        Assert.Equal(how == "can't be entered" ? 'a' : 'b', machine.State.Value);
    }

    private IDisposable Start(char name, Func<IObservable<char>> enter) => world.Run(() => machine.Start(new Visit(name, enter), "{0} to {1}"));

    private sealed class Visit(char name, Func<IObservable<char>> enter) : IState<char>
    {
        public IObservable<char> OnEnter() => enter();

        public char GetStateType() => name;
    }
}
