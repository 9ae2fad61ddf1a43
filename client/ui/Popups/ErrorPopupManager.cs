using System.Reactive.Subjects;

namespace Borvane.Client.Ui;

/// <summary>Shows errors one after the other, equal ones once.</summary>
public sealed class ErrorPopupManager(Navigator navigator, GenericPopupViewModel genericPopupViewModel)
{
    /// <summary>
    /// The errors that are shown or waiting. Each stream emits a value when its error has ended: whether the player has answered
    /// it.
    /// </summary>
    private readonly Dictionary<GenericPopupOptions, AsyncSubject<bool>> errors = [];

    public GenericPopupViewModel PopupViewModel { get; } = genericPopupViewModel;

    /// <summary>
    /// On subscription, shows an error as soon as those before it are answered. Emits the answer once the popup has closed. An error
    /// that is reported twice is shown once: the second caller gets false when the first is answered.
    /// </summary>
    public IObservable<bool> EnqueueError(GenericPopupOptions errorOptions) => Observable.Defer(() =>
        errors.TryGetValue(errorOptions, out var reported)
            ? reported.SelectMany(wasAnswered => wasAnswered ? Observable.Return(false) : EnqueueError(errorOptions))
            : Show(errorOptions));

    private IObservable<bool> Show(GenericPopupOptions error)
    {
        var end = new AsyncSubject<bool>();
        errors.Add(error, end);
        return PopupViewModel.ShowPopUp(error, navigator)
            .TakeLast(1)
            .Do(_ => End(wasAnswered: true))
            .Finally(() => End(wasAnswered: false));

        void End(bool wasAnswered)
        {
            if (end.IsCompleted)
                return;

            errors.Remove(error);
            end.OnNext(wasAnswered);
            end.OnCompleted();
        }
    }
}
