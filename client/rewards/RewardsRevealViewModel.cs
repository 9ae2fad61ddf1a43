using Borvane.Client.Ui;
using Borvane.Game.Core;

namespace Borvane.Client.Rewards;

/// <summary>Shows the player's rewards, one item after the other. Its commands are new each time it is shown.</summary>
public sealed class RewardsRevealViewModel : PanelViewModel
{
    private readonly ReactiveProperty<InventoryItem?> currentItem = new();
    private readonly ReactiveProperty<bool> showRevealedItemCount = new();
    private readonly ReactiveProperty<int> revealedItemCount = new();
    private readonly ReactiveProperty<int> totalItemCount = new();
    private readonly ReactiveProperty<bool> showSkipButton = new();
    private readonly ReactiveProperty<string> nextCommandLocalizationKey = new(ScriptTerms.btn_next);

    public RewardsRevealViewModel(Navigator navigator)
        : base(navigator) => this.WhenActivated((CompositeDisposable group) =>
    {
        var rewards = RewardsViewModel = ServiceLocator.Resolve<IRewardsViewModel>();
        BeginItemReveal = new ReactiveCommand().AddTo(group);
        Next = new ReactiveCommand().AddTo(group);
        Skip = new ReactiveCommand().AddTo(group);
        currentItem.Value = null;
        revealedItemCount.Value = 0;
        totalItemCount.Value = rewards.Items.Value.Count;
        rewards.PreRevealSequence.CombineLatest(revealedItemCount, static (sequence, count) => (sequence, count)).Listen(this, group, latest =>
        {
            showRevealedItemCount.Value = latest.count >= 1 && HasSummary(latest.sequence);
            nextCommandLocalizationKey.Value = TermOf(latest.sequence);
        });
        totalItemCount.CombineLatest(revealedItemCount, static (total, count) => total > 1 && count > 0)
            .Listen(this, group, isShown => showSkipButton.Value = isShown);

        BeginItemReveal.Listen(this, group, _ =>
        {
            // Heroes that were revealed with a large picture aren't shown again.
            revealedItemCount.Value = rewards.HeroRevealItems.Value?.Count ?? 0;
            Advance(navigator, rewards);
        });
        Next.Listen(this, group, _ => Advance(navigator, rewards));
        Skip.Listen(this, group, _ => navigator.NavigateTo(rewards.RewardsSummaryRoute));
    });

    /// <summary>Null before the first item.</summary>
    public IReadOnlyReactiveProperty<InventoryItem?> CurrentItem => currentItem;

    public IReadOnlyReactiveProperty<bool> ShowRevealedItemCount => showRevealedItemCount;

    public IReadOnlyReactiveProperty<int> RevealedItemCount => revealedItemCount;

    /// <summary>Includes the heroes that are revealed with a large picture.</summary>
    public IReadOnlyReactiveProperty<int> TotalItemCount => totalItemCount;

    public IReadOnlyReactiveProperty<bool> ShowSkipButton => showSkipButton;

    public IReadOnlyReactiveProperty<string> NextCommandLocalizationKey => nextCommandLocalizationKey;

    public IRewardsViewModel RewardsViewModel { get; private set; } = null!;

    /// <summary>Shows the first item, when everything before it has ended.</summary>
    public ReactiveCommand BeginItemReveal { get; private set; } = null!;

    /// <summary>Shows the next item. After the last one, opens the summary or closes the panel.</summary>
    public ReactiveCommand Next { get; private set; } = null!;

    /// <summary>Shows all items at once.</summary>
    public ReactiveCommand Skip { get; private set; } = null!;

    private static bool HasSummary(RewardsPreRevealSequence sequence) =>
        sequence is RewardsPreRevealSequence.None or RewardsPreRevealSequence.SupplyCrateOpening;

    private static string TermOf(RewardsPreRevealSequence sequence) => sequence switch
    {
        RewardsPreRevealSequence.ItemCrafting or RewardsPreRevealSequence.PerkUpgrading or RewardsPreRevealSequence.SkipToSummary => ScriptTerms.btn_collect,
        RewardsPreRevealSequence.ShowRevealOnly => ScriptTerms.btn_ok,
        _ => ScriptTerms.btn_next,
    };

    private void Advance(Navigator navigator, IRewardsViewModel rewards)
    {
        var items = rewards.Items.Value;
        if (revealedItemCount.Value < items.Count)
        {
            currentItem.Value = items[revealedItemCount.Value];
            revealedItemCount.Value++;
            return;
        }

        if (HasSummary(rewards.PreRevealSequence.Value) || rewards.PreRevealSequence.Value == RewardsPreRevealSequence.SkipToSummary)
            navigator.NavigateTo(rewards.RewardsSummaryRoute);
        else
            rewards.Close?.Execute();
    }
}

/// <summary>Makes the reveal's view model.</summary>
public sealed class RewardsRevealViewModelProvider : ReactiveViewModelProvider<RewardsRevealViewModel>
{
    public override RewardsRevealViewModel ViewModel => field ??= new(Navigator.Of(Object));
}
