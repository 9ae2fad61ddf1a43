using Borvane.Client.Ui;

namespace Borvane.Client.Crafting;

/// <summary>Shows what is to be crafted. The OK button asks for a confirmation first.</summary>
public abstract class CraftingView<T> : PopupView<T>
    where T : CraftingViewModel
{
    protected override void Created()
    {
        base.Created();
        WhenActivated((crafting, group) => crafting.ShowPopupInteraction.RegisterHandler(context => Decide(crafting, context)).AddTo(group));
        WhenInteractable((crafting, group) => crafting.CanCraft.Listen(this, group, canCraft =>
        {
            OkButton!.Button.IsInteractable = canCraft;

            // Moves the selection from one of these buttons to the other. A player who is changing the quantity stays there.
            if (World.Selection.Selected == (canCraft ? CloseButton : OkButton)!.Object)
                SetSelectedObject();
        }));
    }

    private IObservable<Unit> Decide(T crafting, InteractionContext<(GenericPopupOptions Options, Navigator Navigator), bool> context)
    {
        HandleButtons(context.Input.Options.PopupActions);
        if (IsInteractable)
            SetSelectedObject();

        return OkButton!.Button.Clicked.Select(_ => crafting.ShowCraftingConfirmationPopup()).SwitchFirst().WhereTrue()
            .Merge(CloseButton!.Button.Clicked.Select(_ => false))
            .Take(1)
            .Do(context.SetOutput)
            .AsUnit();
    }
}
