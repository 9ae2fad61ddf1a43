using System.Reactive.Subjects;
using Borvane.Client.Av;
using Borvane.Client.Ui.Pictures;
using Borvane.Game.Core;

namespace Borvane.Client.Rewards;

/// <summary>Reveals a new hero, and waits until the player claims it.</summary>
public sealed class HeroRevealSequence : Component
{
    private static readonly Timeline In = new Timeline(0.9f)
        .Move<Widget>("light", 0, 0.4f, (light, part) => light.Opacity = part)
        .Move<Picture>("hero", 0.15f, 0.35f, (hero, part) => hero.Opacity = part)
        .Move<Picture>("hero", 0.15f, 0.7f, (hero, part) => (hero.Scale, hero.Shift) = (float.Lerp(0.7f, 1, part), new(0, -120 * (1 - part))), Ease.Overshoot)
        .Move<Widget>("words", 0.5f, 0.75f, (words, part) => (words.Opacity, words.Shift) = (part, new(-60 * (1 - part), 0)))
        .Move<Button>("Button", 0.7f, 0.9f, (claim, part) => claim.Opacity = part)
        .Cue(0.15f, static _ => Cue.RewardLegendary.Play());

    private readonly Subject<Unit> waits = new();

    public required Director PlayableDirector { get; init; }

    public required Widget Content { get; init; }

    public required Picture Hero { get; init; }

    public required Label HeroName { get; init; }

    public required Button ClaimButton { get; init; }

    /// <summary>Whether a hero can be claimed now.</summary>
    public bool IsWaiting => Content.Object.IsActive && ClaimButton.IsInteractable;

    public IObservable<Unit> Waits => waits;

    /// <summary>Emits a value when the player has claimed the hero.</summary>
    public IObservable<Unit> Play(CharacterItemData characterItemData) => Observable.Defer(() =>
    {
        Hero.Shown = FighterPictures.FindFigure(characterItemData.CharacterId.Id);
        HeroName.Term = characterItemData.NameLocalizationKey;
        Content.Object.IsActive = true;
        ClaimButton.IsInteractable = false;
        return PlayableDirector.PlayToEnd(In)
            .Do(_ =>
            {
                ClaimButton.IsInteractable = true;
                waits.OnNext(Unit.Default);
            })
            .SelectMany(_ => ClaimButton.Clicked.Take(1))
            .Do(_ =>
            {
                PlayableDirector.Stop();
                Content.Object.IsActive = false;
            });
    });

    protected override void Created() => Content.Object.IsActive = false;

    protected override void Disabled() => Content.Object.IsActive = false;
}
