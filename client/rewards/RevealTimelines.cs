using Borvane.Client.Ui.Look;
using Borvane.Game.Core;
using static Borvane.Client.Rewards.RewardsRevealItem;

namespace Borvane.Client.Rewards;

/// <summary>
/// The animations that show and hide items in the reveal: first the light appears, then the item, then its name.
/// </summary>
internal static class RevealTimelines
{
    /// <summary>Where items start to rise, relative to their place: at the crate.</summary>
    private const float Below = -330;

    private static readonly Timeline Great = Grow(0.8f, 1.7f);

    /// <summary>Rare items appear more slowly.</summary>
    public static readonly RevealItemSettings Item = new(
        Grow(0.45f, 1), new Dictionary<Rarity, Timeline> { [Rarity.Legendary] = Great, [Rarity.Zarvik] = Great });

    /// <summary>After crafting has failed, the item drops out of the smoke.</summary>
    public static readonly RevealItemSettings Failure = new(new Timeline(0.5f)
        .Move<Widget>("light", 0, 0, static (light, _) => (light.Opacity, light.Scale) = (0.25f, 1))
        .Move<Widget>("picture", 0, 0.15f, static (item, part) => item.Opacity = part)
        .Move<Widget>("picture", 0, 0.5f, static (item, part) => (item.Shift, item.Scale) = (new(0, 260 * (1 - Drop(part))), 1), Ease.Linear)
        .Move<Widget>("words", 0.25f, 0.5f, static (words, part) => words.Opacity = part));

    public static readonly Timeline BuildOut = new Timeline(0.12f)
        .Move<Widget>("picture", 0, 0.12f, static (item, part) => (item.Opacity, item.Scale) = (1 - part, 1 + 0.15f * part))
        .Move<Widget>("words", 0, 0.1f, static (words, part) => words.Opacity = 1 - part);

    public static readonly Timeline CraftingStatusSuccess = Slide("success", "failure");

    public static readonly Timeline CraftingStatusFail = Slide("failure", "success");

    private static Timeline Grow(float seconds, float size)
    {
        var shown = seconds * 0.6f;
        return new Timeline(seconds)
            .Move<Widget>("light", 0, shown, (light, part) => (light.Opacity, light.Scale) = (part, float.Lerp(0.3f, 1, part)))
            .Move<Widget>("picture", 0, shown * 0.4f, static (item, part) => item.Opacity = part)
            .Move<Widget>("picture", 0, shown, static (item, part) => item.Shift = new(0, Below * (1 - part)))
            .Move<Widget>("picture", 0, seconds, (item, part) => item.Scale = part == 0 ? 0 : Swell(part, size), Ease.Linear)
            .Move<Widget>("words", shown * 0.7f, seconds, static (words, part) => words.Opacity = part);
    }

    /// <summary>The scale of an item that grows beyond its size, and shrinks back to it.</summary>
    private static float Swell(float part, float size) => Ease.Overshoot(part) + (size - 1) * 0.5f * MathF.Sin(part * MathF.PI);

    private static float Drop(float part)
    {
        const float hits = 0.55f;
        var sprung = (part - hits) / (1 - hits) * 2 - 1;
        return part < hits ? part * part / (hits * hits) : 1 - 0.1f * (1 - sprung * sprung);
    }

    /// <summary>A ribbon comes in from the left and shakes once.</summary>
    private static Timeline Slide(string shown, string hidden) => new Timeline(0.5f)
        .Move<Ribbon>(hidden, 0, 0, static (ribbon, _) => ribbon.Opacity = 0)
        .Move<Ribbon>(shown, 0, 0.25f, static (ribbon, part) => (ribbon.Opacity, ribbon.Shift) = (part > 0 ? 1 : 0, new(-ribbon.Area.Size.X * (1 - part), 0)))
        .Move<Ribbon>(shown, 0.25f, 0.5f, static (ribbon, part) => ribbon.Turn = MathF.Sin(part * MathF.Tau) * (1 - part), Ease.Linear);
}
