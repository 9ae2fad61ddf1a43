using Borvane.Client.Av;
using Borvane.Client.Inventory;
using Borvane.Client.Ui.Pictures;
using Borvane.Game.Core;

namespace Borvane.Client.Rewards;

/// <summary>
/// The animation of a crate that falls down, shakes and opens. The open crate stays below the items that come out of it.
/// </summary>
public sealed class SupplyCrateOpeningSequence : Component
{
    /// <summary>The distance from the crate's place at the bottom to the middle of the screen.</summary>
    private const float Rise = 250;

    private static readonly Timeline Plain = Make(shakes: 2);

    /// <summary>Rare crates shake longer.</summary>
    private static readonly Timeline Grand = Make(shakes: 4);

    private readonly IItemClientRepository items = ServiceLocator.Resolve<IItemClientRepository>();

    /// <summary>The director is on the object that it animates.</summary>
    public required Director Director { get; init; }

    public required Picture CrateClosedImage { get; init; }

    public required Picture CrateOpenedImage { get; init; }

    public IObservable<Unit> Play(ItemData crateItemData) => Observable.Defer(() =>
    {
        var own = items.GetValueOrDefault(crateItemData.ItemId) as SupplyCrateItemClientData;
        CrateClosedImage.Shown = own?.CrateClosedVisual is { } closed ? ItemPictures.Sign(closed) : ItemPictures.Find(crateItemData);
        CrateOpenedImage.Shown = own?.CrateOpenedVisual is { } opened ? ItemPictures.Sign(opened) : ItemPictures.FindOpened(crateItemData);
        Director.Object.IsActive = true;
        return Director.PlayToEnd(crateItemData.Rarity >= Rarity.Epic ? Grand : Plain);
    });

    protected override void Disabled() => Director.Object.IsActive = false;

    private static Timeline Make(int shakes)
    {
        const float fall = 0.35f, shake = 0.4f, open = 0.5f;
        var opens = fall + shake * shakes + 0.1f;
        var timeline = new Timeline(opens + open)
            .Move<Picture>("closed", 0, fall, (crate, part) => crate.Shift = new(0, float.Lerp(Rise + 560, Rise, part)), Bounce)
            .Move<Picture>("closed", fall, fall + shake * shakes, (crate, part) => crate.Turn = Shake(part * shakes), Ease.Linear)
            .Move<Picture>("closed", opens, opens, (crate, part) => crate.Opacity = 1 - part)
            .Move<Widget>("light", 0, opens + open, (light, part) => light.Scale = Shine(part * (opens + open) - opens), Ease.Linear)
            .Move<Picture>("opened", opens, opens, (crate, part) => crate.Opacity = part)
            .Move<Picture>("opened", opens, opens + 0.2f, (crate, part) => crate.Scale = float.Lerp(1.35f, 1, part))
            .Move<Picture>("opened", opens + 0.1f, opens + open, (crate, part) => crate.Shift = new(0, float.Lerp(Rise, 0, part)), Ease.InOut)
            .Cue(fall * 0.6f, static _ => Cue.CrateKnock.Play())
            .Cue(opens, static _ => Cue.CrateOpen.Play());
        for (var i = 0; i < shakes; i++)
            timeline.Cue(fall + shake * i + 0.1f, static _ => Cue.CrateKnock.Play());

        return timeline;
    }

    /// <summary>Falls, and bounces once.</summary>
    private static float Bounce(float part)
    {
        const float hits = 0.6f;
        var fallen = part / hits;
        var sprung = (part - hits) / (1 - hits) * 2 - 1;
        return part < hits ? fallen * fallen : 1 - 0.08f * (1 - sprung * sprung);
    }

    /// <summary>Shakes more each time, with a pause between.</summary>
    private static float Shake(float times)
    {
        const float rest = 0.25f;
        var part = (times % 1 - rest) / (1 - rest);
        return part <= 0 ? 0 : (5 + 4 * MathF.Floor(times)) * MathF.Sin(part * MathF.Tau * 2) * (1 - part);
    }

    /// <summary>The size of the light: it grows until the crate opens, flashes, and fades.</summary>
    private static float Shine(float sinceOpening) => sinceOpening < 0 ? MathF.Max(0, 1 + sinceOpening) : MathF.Max(0, 3 - 6 * sinceOpening);
}
