namespace Borvane.Client.Ui;

/// <summary>Makes the view model of a popup when it is first asked for.</summary>
public abstract class PopupViewModelProvider<T> : ReactiveViewModelProvider<T>
    where T : PopUpViewModel
{
    public required PopUpRoute PopUpRoute { get; init; }

    public override T ViewModel => field ??= Make();

    protected abstract T Make();
}

/// <summary>Makes the generic popup's view model.</summary>
public sealed class GenericPopupViewModelProvider : PopupViewModelProvider<GenericPopupViewModel>
{
    protected override GenericPopupViewModel Make() => new(PopUpRoute);
}
