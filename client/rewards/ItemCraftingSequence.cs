using Borvane.Client.Av;
using Borvane.Client.Ui.Look;
using Borvane.Client.Ui.Pictures;
using Borvane.Game.Core;

namespace Borvane.Client.Rewards;

/// <summary>The animation of crafting: a blueprint is hammered, and then it succeeds or explodes.</summary>
public sealed class ItemCraftingSequence : Component
{
    private const int Blows = 3;
    private const float Blow = 0.32f;

    private static readonly Timeline Crafting = Hammer();

    private static readonly Timeline Success = new Timeline(0.35f)
        .Move<Widget>("", 0, 0.35f, (light, part) => (light.Scale, light.Opacity) = (0.3f + part * 4, 1 - part))
        .Cue(0, static _ => Cue.CrateOpen.Play());

    private static readonly Timeline Failure = new Timeline(0.7f)
        .Move<Widget>("", 0, 0.7f, (smoke, part) => (smoke.Scale, smoke.Opacity) = (0.2f + part * 1.4f, 1 - part * part))
        .Cue(0, static _ => Cue.CraftingFailed.Play());

    /// <summary>Each director is on the object that it animates.</summary>
    public required Director CraftingSequenceDirector { get; init; }

    /// <inheritdoc cref="CraftingSequenceDirector"/>
    public required Director CraftingSuccessSequenceDirector { get; init; }

    /// <inheritdoc cref="CraftingSequenceDirector"/>
    public required Director CraftingFailureSequenceDirector { get; init; }

    public required Picture Blueprint { get; init; }

    public IObservable<Unit> Play(ItemData blueprint, bool isSuccessful)
    {
        Blueprint.Shown = ItemPictures.Find(blueprint);
        return Play(CraftingSequenceDirector, Crafting).SelectMany(_ =>
        {
            CraftingSequenceDirector.Object.IsActive = false;
            return isSuccessful ? Play(CraftingSuccessSequenceDirector, Success) : Play(CraftingFailureSequenceDirector, Failure);
        });
    }

    protected override void Created() => ResetDirectorActiveStates();

    protected override void Disabled() => ResetDirectorActiveStates();

    private static IObservable<Unit> Play(Director director, Timeline timeline) => Observable.Defer(() =>
    {
        director.Object.IsActive = true;
        return director.PlayToEnd(timeline);
    });

    private static Timeline Hammer()
    {
        const float begin = 0.2f;
        var timeline = new Timeline(begin + Blow * Blows)
            .Move<Widget>("blueprint", 0, begin, (paper, part) => paper.Opacity = part)
            .Move<Widget>("blueprint", begin, begin + Blow * Blows, (paper, part) => (paper.Scale, paper.Turn) = Hit(part * Blows), Ease.Linear)
            .Move<Widget>("light", 0, begin + Blow * Blows, (light, part) => light.Scale = 0.4f + part, Ease.In);
        for (var i = 0; i < Blows; i++)
            timeline.Cue(begin + Blow * i, static _ => Cue.CraftingHammer.Play());

        return timeline;
    }

    /// <summary>The blueprint's pose after some blows: each one squeezes it, and turns it to the other side.</summary>
    private static (float Scale, float Turn) Hit(float blows)
    {
        var spring = 1 - blows % 1;
        var side = MathF.Floor(blows) % 2 == 0 ? 1 : -1;
        return blows >= Blows ? (1, 0) : (1 - 0.22f * spring * spring, side * 9 * spring);
    }

    private void ResetDirectorActiveStates()
    {
        foreach (var director in (ReadOnlySpan<Director>)[CraftingSequenceDirector, CraftingSuccessSequenceDirector, CraftingFailureSequenceDirector])
            director.Object.IsActive = false;
    }
}

/// <summary>The smoke after crafting has failed.</summary>
public sealed class Smoke : Widget
{
    private static readonly Color Dark = Color.Hex(0x3A3550);

    private static readonly (float X, float Y, float Size, Color Color)[] Puffs =
    [
        (0, 0, 300, Palette.Tile), (-120, 40, 220, Dark), (110, 60, 240, Dark), (-60, -90, 200, Dark),
        (90, -80, 190, Dark), (0, 110, 230, Dark), (0, 0, 170, Palette.Honey),
    ];

    protected override void Draw(ScreenText screen)
    {
        foreach (var (x, y, size, color) in Puffs)
        {
            screen.Add(new(ScreenItemKind.Box, Area.Middle + new Vector2(x, y), new(size))
            {
                Corner = size / 2, Color = color, LowColor = color, Soft = size * 0.35f,
            });
        }
    }
}
