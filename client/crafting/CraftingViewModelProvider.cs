using Borvane.Client.Ui;

namespace Borvane.Client.Crafting;

/// <summary>Makes the view model of a crafting screen, to which the inventory can subscribe before it exists.</summary>
/// <typeparam name="TShown">The interface that the inventory uses.</typeparam>
public abstract class CraftingViewModelProvider<T, TShown> : PopupViewModelProvider<T>
    where T : CraftingViewModel, TShown
    where TShown : class
{
    private readonly ReactiveProperty<TShown?> rxViewModel = new();

    public required NavigatorViewModelProvider SubNavigator { get; init; }

    public required NavigatorViewModelProvider OverlayNavigator { get; init; }

    /// <summary>Null before this component is created.</summary>
    public IReadOnlyReactiveProperty<TShown?> RxViewModel => rxViewModel;

    protected Navigator Navigator => Navigator.Of(Object);

    protected override void Created() => rxViewModel.Value = ViewModel;

    protected override void Destroyed() => rxViewModel.Value = null;
}
