using System.Reactive;
using System.Reactive.Disposables;

namespace Borvane.Engine;

/// <summary>Something that can be clicked.</summary>
public interface IButton
{
    IObservable<Unit> Clicked { get; }

    /// <summary>Whether it reacts to clicks. If not, it looks disabled.</summary>
    bool IsInteractable { get; set; }
}

/// <summary>
/// Binds buttons to commands: a click executes the command, and the button reacts only while the command can be executed.
/// </summary>
public static class ButtonBinding
{
    /// <summary>Disposing the result ends the binding, but not a run that has already started.</summary>
    public static IDisposable BindTo(this AsyncReactiveCommand<Unit> command, IButton button) =>
        Bind(button, command.CanExecute, () => command.Execute(Unit.Default));

    /// <summary>Disposing the result ends the binding.</summary>
    public static IDisposable BindTo(this ReactiveCommand<Unit> command, IButton button) =>
        Bind(button, command.CanExecute, () => command.Execute(Unit.Default));

    private static CompositeDisposable Bind(IButton button, IObservable<bool> canExecute, Action execute) =>
    [
        canExecute.Subscribe(can => button.IsInteractable = can),
        button.Clicked.Subscribe(_ => execute()),
    ];
}
