using Borvane.Client.Ui;
using Borvane.Game.Core;

namespace Borvane.Client.Crafting;

/// <summary>The question before something is crafted.</summary>
/// <param name="CancelButtonText">A term, like the next.</param>
public readonly record struct CraftingConfirmationPopupOptions(
    CraftingType CraftingType, CraftingViewModel CraftingViewModel, string CancelButtonText, string OkButtonText);

/// <summary>Asks whether the player is sure.</summary>
public interface ICraftingConfirmationViewModel
{
    IObservable<bool> Show(CraftingConfirmationPopupOptions options, Navigator navigator);
}

/// <summary>The part of the question that depends on the kind of crafting.</summary>
public interface IConfirmationView
{
    /// <summary>Null if there is nothing to pay.</summary>
    IReadOnlyReactiveProperty<ItemQuantity>? UpgradeCost { get; }

    /// <summary>Shows the view, and updates <see cref="CraftingConfirmationPopupViewModel.CanCraft"/> from then on.</summary>
    void Show(CraftingConfirmationPopupViewModel confirmationViewModel);

    /// <summary>Releases what the view has used.</summary>
    void CleanUp();
}

/// <inheritdoc cref="ICraftingConfirmationViewModel"/>
public sealed class CraftingConfirmationPopupViewModel(IRoute popupRoute) : PopUpViewModel(popupRoute), ICraftingConfirmationViewModel
{
    public ReactiveProperty<bool> CanCraft { get; } = new(true);

    /// <summary>Whether something has to be loaded before the player can agree.</summary>
    public ReactiveProperty<bool> ShowLoading { get; } = new();

    public CraftingConfirmationPopupOptions Options { get; private set; }

    public IObservable<bool> Show(CraftingConfirmationPopupOptions options, Navigator navigator)
    {
        Options = options;
        return ShowPopUp(
            new()
            {
                Header = ScriptTerms.ui_crafting_confirmation_title,
                OkButtonText = options.OkButtonText,
                CancelButtonText = options.CancelButtonText,
                PopupActions = GenericPopupActions.Ok | GenericPopupActions.Cancel,
                IsLocalized = true,
            },
            navigator);
    }
}

/// <summary>Makes the view model of the question, for all crafting screens.</summary>
public sealed class CraftingConfirmationPopupViewModelProvider : PopupViewModelProvider<CraftingConfirmationPopupViewModel>
{
    protected override CraftingConfirmationPopupViewModel Make() => new(PopUpRoute);

    protected override void Created() => ServiceLocator.Register<ICraftingConfirmationViewModel>(ViewModel);

    protected override void Destroyed() => ServiceLocator.Unregister<ICraftingConfirmationViewModel>(ViewModel);
}
