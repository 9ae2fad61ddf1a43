using System.Reactive;
using System.Reactive.Disposables;

namespace Borvane.Engine;

/// <summary>Something that can be clicked.</summary>
public interface IButton
{
    IObservable<Unit> Clicked { get; }

    /// <summary>Whether it reacts; if not it is shown so.</summary>
    bool IsInteractable { get; set; }
}

/// <summary>Lets buttons give commands: a click executes, and the button reacts only while the command can be executed.</summary>
public static class ButtonBinding
{
    /// <summary>Disposing the result ends both links, but no run that goes on.</summary>
    public static IDisposable BindTo(this AsyncReactiveCommand<Unit> command, IButton button) =>
        Bind(button, command.CanExecute, () => command.Execute(Unit.Default));

    /// <summary>Disposing the result ends both links.</summary>
    public static IDisposable BindTo(this ReactiveCommand<Unit> command, IButton button) =>
        Bind(button, command.CanExecute, () => command.Execute(Unit.Default));

    private static CompositeDisposable Bind(IButton button, IObservable<bool> canExecute, Action execute) =>
    [
        canExecute.Subscribe(can => button.IsInteractable = can),
        button.Clicked.Subscribe(_ => execute()),
    ];
}
