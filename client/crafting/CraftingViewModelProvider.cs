using Borvane.Client.Ui;

namespace Borvane.Client.Crafting;

/// <summary>Makes the view model of a screen that crafts, and tells the inventory when there is one.</summary>
/// <typeparam name="TShown">As the inventory knows it.</typeparam>
public abstract class CraftingViewModelProvider<T, TShown> : PopupViewModelProvider<T>
    where T : CraftingViewModel, TShown
    where TShown : class
{
    private readonly ReactiveProperty<TShown?> rxViewModel = new();

    public required NavigatorViewModelProvider SubNavigator { get; init; }

    public required NavigatorViewModelProvider OverlayNavigator { get; init; }

    /// <summary>None before this object is there.</summary>
    public IReadOnlyReactiveProperty<TShown?> RxViewModel => rxViewModel;

    protected Navigator Navigator => Navigator.Of(Object);

    protected override void Created() => rxViewModel.Value = ViewModel;

    protected override void Destroyed() => rxViewModel.Value = null;
}
