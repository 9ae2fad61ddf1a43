using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;

namespace Borvane.Client.Rewards;

/// <summary>The panel that holds the reveal and the summary of rewards. Sets the messages about crafting.</summary>
public sealed class RewardsView : ReactiveView<RewardsViewModel>
{
    public required Ribbon SuccessText { get; init; }

    public required Ribbon FailureText { get; init; }

    protected override void Created()
    {
        base.Created();
        WhenActivated((rewards, group) =>
        {
            rewards.SuccessLocalizeTerm.Listen(this, group, term => SuccessText.Term = term);
            rewards.FailureLocalizeTerm.Listen(this, group, term => FailureText.Term = term);
        });
    }
}
