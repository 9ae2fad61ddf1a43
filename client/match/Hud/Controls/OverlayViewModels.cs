using Borvane.Client.Ui;
using Borvane.Game.Character;

namespace Borvane.Client.Match.Hud;

/// <summary>Decides when an overlay with controls is shown. With a gamepad there is none.</summary>
public abstract class ControlsViewModel : IActivatableViewModel
{
    protected ControlsViewModel() => this.WhenActivated((CompositeDisposable group) =>
    {
        var input = ServiceLocator.Resolve<InputModel>();
        IsVisible = new ReactiveProperty<bool>(
            input.IsControllerActive.CombineLatest(input.IsMouseFiringEnabled, (onGamepad, withMouse) => !onGamepad && IsFor(withMouse)), false).AddTo(group);
    });

    public ViewModelActivator Activator { get; } = new();

    public IReadOnlyReactiveProperty<bool> IsVisible { get; private set; } = null!;

    protected abstract bool IsFor(bool withMouse);
}

/// <summary>The touch controls.</summary>
public sealed class TouchControlsViewModel : ControlsViewModel
{
    protected override bool IsFor(bool withMouse) => !withMouse;
}

/// <summary>What is only shown for the mouse, such as the crosshair.</summary>
public sealed class MouseControlsViewModel : ControlsViewModel
{
    protected override bool IsFor(bool withMouse) => withMouse;
}

/// <summary>Makes the view model of an overlay and keeps it active until the overlay is destroyed.</summary>
public abstract class ControlsViewModelProvider<T> : ReactiveViewModelProvider<T>
    where T : ControlsViewModel, new()
{
    private readonly T viewModel = new();

    public override T ViewModel => viewModel;

    protected override void Created() => viewModel.Activator.Activate().AddTo(this);
}

public sealed class TouchControlsViewModelProvider : ControlsViewModelProvider<TouchControlsViewModel>;

public sealed class MouseControlsViewModelProvider : ControlsViewModelProvider<MouseControlsViewModel>;

/// <summary>Shows the overlay while its controls are in use.</summary>
public abstract class ControlsView<T> : ReactiveView<T>
    where T : ControlsViewModel
{
    public required SceneObject ControlsRoot { get; init; }

    protected override void Created()
    {
        base.Created();
        WhenActivated((controls, group) => controls.IsVisible.Listen(this, group, isVisible => ControlsRoot.IsActive = isVisible));
    }
}

public sealed class TouchControlsView : ControlsView<TouchControlsViewModel>;

public sealed class MouseControlsView : ControlsView<MouseControlsViewModel>;
