using System.Reactive.Linq;
using Borvane.Client.Ui;
using Borvane.Engine;

namespace Borvane.Tests.Client;

public sealed class InteractionTests : IDisposable
{
    private readonly World world = new();
    private readonly Interaction<int, string> question = new();
    private readonly List<string> events = [];

    public void Dispose() => world.Dispose();

    [Fact]
    public void The_newest_handler_is_asked_first_and_can_pass_the_request_on()
    {
        question.RegisterHandler(Handler("oldest", answers: true));
        question.RegisterHandler(Handler("older", answers: true));
        var newest = question.RegisterHandler(Handler("newest", answers: false));

        var asked = question.Handle(7);
        newest.Dispose();
        newest.Dispose();
        Assert.Empty(events);
        Ask(asked);
        Ask(question.Handle(8));

        Assert.Equal(["newest 7", "older 7", "= older", "end", "older 8", "= older", "end"], events);
    }

    [Fact]
    public void A_handler_may_answer_later()
    {
        var answer = new TaskCompletionSource<string>();
        question.RegisterHandler(_ => events.Add("too old"));
        question.RegisterHandler(async context => context.SetOutput(await answer.Task));
        question.RegisterHandler(_ => world.After(1));

        world.Run(() => Ask(question.Handle(1)));
        world.Step(2);
        Assert.Empty(events);
        answer.SetResult("yes");
        world.Step(0.1);
        world.Step(0.1);

        Assert.Equal(["= yes", "end"], events);
    }

    [Fact]
    public void A_request_without_an_answer_fails()
    {
        question.RegisterHandler(Handler("silent", answers: false));
        question.Handle(5).Subscribe(
            _ => { },
            error => events.Add(error is UnhandledInteractionException<int, string> unhandled ? $"{unhandled.Input} {unhandled.Interaction == question}" : "?"));

        Assert.Equal(["silent 5", "5 True"], events);
    }

    private Action<InteractionContext<int, string>> Handler(string name, bool answers) => context =>
    {
        events.Add($"{name} {context.Input}");
        if (answers)
            context.SetOutput(name);
    };

    private void Ask(IObservable<string> asked) =>
        asked.Subscribe(answer => events.Add($"= {answer}"), error => events.Add(error.Message), () => events.Add("end"));
}
