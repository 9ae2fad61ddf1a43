using Borvane.Client.Inventory;
using Borvane.Client.Ui;

namespace Borvane.Client.Progression;

/// <summary>Shows the new level to the player.</summary>
public sealed class LevelPopupView : SelectableView<LevelUpPopupViewModel, LevelUpPopupViewModelProvider>, ICancellable
{
    public required Label LevelText { get; init; }

    public required Button CloseButton { get; init; }

    public required Button GoToPlayerProgressionButton { get; init; }

    public required InventoryItemView CurrentLevelReward { get; init; }

    public required InventoryItemView NextLevelReward { get; init; }

    /// <summary>Hidden at the last level.</summary>
    public required Widget NextLevel { get; init; }

    public bool Cancel()
    {
        if (IsInteractable)
            CloseButton.Use();

        return true;
    }

    protected override void Created()
    {
        base.Created();
        WhenActivated((popup, group) =>
        {
            popup.CurrentLevel.SubscribeToText(LevelText).AddTo(group);
            CurrentLevelReward.UpdateView(popup.CurrentReward.Value);
            NextLevelReward.UpdateView(popup.NextReward.Value);
            NextLevel.Object.IsActive = popup.HasNextReward.Value;
            popup.Close.BindTo(CloseButton).AddTo(group);
            popup.GoToPlayerProgression.BindTo(GoToPlayerProgressionButton).AddTo(group);
        });
    }
}
