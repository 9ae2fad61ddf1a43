using Borvane.Client.Ui;

namespace Borvane.Client.Progression;

/// <summary>Shows a level of the account.</summary>
public sealed class PlayerProgressionEntryView : PathRewardEntryView<PlayerProgressionEntryViewModel>
{
    public required Widget RewardObject { get; init; }

    public required Widget EndOfPathMessageObject { get; init; }

    public required Label XpRequired { get; init; }

    public required LevelWood Step { get; init; }

    public override void UpdateView(PlayerProgressionEntryViewModel viewModel)
    {
        base.UpdateView(viewModel);
        viewModel.XpRequired.SubscribeToText(XpRequired).AddTo(Disposables);
        viewModel.ShowEndOfPathMessage.Listen(this, Disposables, isEnd =>
        {
            RewardObject.Object.IsActive = !isEnd;
            EndOfPathMessageObject.Object.IsActive = isEnd;
        });
        viewModel.EntryIndex.CombineLatest(viewModel.EntryLevel, viewModel.ShowEndOfPathMessage, static (index, level, isEnd) => index < level || isEnd)
            .Listen(this, Disposables, isReached => Step.IsReached = isReached);
    }
}
