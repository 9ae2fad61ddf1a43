using Borvane.Client.Ui;
using Borvane.Game.Core;

namespace Borvane.Client.Rewards;

/// <summary>
/// Reveals the player's rewards: first where they come from, then new heroes, then one item after the other. A press skips the
/// animation that is playing.
/// </summary>
public sealed class RewardsRevealView : DynamicSelectableView<RewardsRevealViewModel>, ICancellable
{
    private readonly List<Director> directors = [];
    private Tween countTween = null!;

    public required SupplyCrateOpeningSequence SupplyCrateOpeningSequence { get; init; }

    public required ItemCraftingSequence ItemCraftingSequence { get; init; }

    public required HeroRevealSequence HeroRevealSequence { get; init; }

    public required RewardsRevealItem RewardsRevealItem { get; init; }

    public required Label ItemRevealedOverTotalCount { get; init; }

    /// <summary>The plate behind the count.</summary>
    public required Widget CountPlate { get; init; }

    public required Button NextButton { get; init; }

    public required Label NextButtonText { get; init; }

    public required Button SkipButton { get; init; }

    /// <summary>The widget below everything else. A press on it skips the animation that is playing.</summary>
    public required Widget Stage { get; init; }

    /// <summary>The same for keys and gamepad. It is invisible, and active only while something plays.</summary>
    public required Button HurryButton { get; init; }

    protected override SceneObject DefaultSelectable => Forward.Object;

    /// <summary>The button that continues the reveal now.</summary>
    private Button Forward => HeroRevealSequence.IsWaiting ? HeroRevealSequence.ClaimButton
        : NextButton is { IsInteractable: true, Object.IsActive: true } ? NextButton
        : HurryButton;

    /// <summary>Skips to the summary if that is possible. Otherwise, continues the reveal.</summary>
    public bool Cancel()
    {
        (SkipButton.Object.IsActive ? SkipButton : Forward).Use();
        return true;
    }

    protected override void Created()
    {
        base.Created();
        RestoreToDefaultSelectable = true;
        countTween = new(this, 0.3f, part => CountPlate.Scale = 1 + 0.2f * MathF.Sin(part * MathF.PI), Ease.Linear) { Delay = 0.1f };
        WhenActivated((reveal, group) =>
        {
            var rewards = reveal.RewardsViewModel;
            RewardsRevealItem.ResetItem();
            reveal.Next.BindTo(NextButton).AddTo(group);
            reveal.Skip.BindTo(SkipButton).AddTo(group);
            reveal.CurrentItem.Listen(this, group, item => Show(item, rewards, group));
            reveal.ShowRevealedItemCount.Listen(this, group, isShown => CountPlate.Object.IsActive = isShown);
            reveal.NextCommandLocalizationKey.Listen(this, group, term => NextButtonText.Term = term);
            reveal.RevealedItemCount.Listen(this, group, count =>
            {
                countTween.Restart();
                ItemRevealedOverTotalCount.Text = $"{ScriptLocalization.ui_reward_item_reveal_count_prefix} {count}/{reveal.TotalItemCount.Value}";
            });
            reveal.ShowSkipButton.Listen(this, group, isShown => SkipButton.Object.IsActive = isShown);
            Stage.PointerClicked.Merge(HurryButton.Clicked).Listen(this, group, _ => Hurry());
            HeroRevealSequence.Waits.Listen(this, group, _ => Reselect());
            rewards.PreRevealSequence.Select(_ => PlayBefore(reveal, rewards)).Switch().Listen(this, group, next => next.Execute());
            group.Add(Disposable.Create(countTween.Stop));
        });
    }

    /// <summary>Plays what comes before the items, and emits the command that has to follow.</summary>
    private IObservable<ReactiveCommand> PlayBefore(RewardsRevealViewModel reveal, IRewardsViewModel rewards)
    {
        var source = rewards.SourceItemData.Value;
        var (sequence, next) = rewards.PreRevealSequence.Value switch
        {
            RewardsPreRevealSequence.SupplyCrateOpening => (SupplyCrateOpeningSequence.Play(source!), reveal.BeginItemReveal),
            RewardsPreRevealSequence.ItemCrafting or RewardsPreRevealSequence.PerkUpgrading =>
                (ItemCraftingSequence.Play(source!, rewards.IsSuccessful.Value), reveal.BeginItemReveal),
            RewardsPreRevealSequence.HeroReveal => (HeroRevealSequence.Play((CharacterItemData)source!), reveal.Next),
            RewardsPreRevealSequence.SkipToSummary => (Observable.Return(Unit.Default), reveal.Skip),
            _ => (Observable.Return(Unit.Default), reveal.BeginItemReveal),
        };
        return sequence.SelectMany(_ => HeroRevealRecursive(rewards.HeroRevealItems.Value ?? [], 0)).Select(_ => next);
    }

    private IObservable<Unit> HeroRevealRecursive(IReadOnlyList<InventoryItemCharacter> heroRevealItems, int idx) => idx >= heroRevealItems.Count
        ? Observable.Return(Unit.Default)
        : HeroRevealSequence.Play(heroRevealItems[idx].CharacterItemData!).SelectMany(_ => HeroRevealRecursive(heroRevealItems, idx + 1));

    private void Show(InventoryItem? item, IRewardsViewModel rewards, CompositeDisposable group)
    {
        NextButton.Object.IsActive = RewardsRevealItem.Object.IsActive = item is not null;
        NextButton.IsInteractable = false;
        if (item is null)
            return;

        Reselect();
        RewardsRevealItem.SetItem(item, rewards.PreRevealSequence.Value, rewards.IsSuccessful.Value).Listen(this, group, _ =>
        {
            NextButton.IsInteractable = true;
            Reselect();
        });
    }

    private void Hurry()
    {
        Object.CollectInChildren(directors);
        foreach (var director in directors)
        {
            if (director.IsPlaying)
                director.Time = director.Duration;
        }

        directors.Clear();
    }

    private void Reselect()
    {
        HurryButton.Object.IsActive = Forward == HurryButton;
        if (IsInteractable)
            SetSelectedObject(DefaultSelectable);
    }
}
