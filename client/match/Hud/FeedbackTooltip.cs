using Borvane.Client.Ui.Look;

namespace Borvane.Client.Match.Hud;

/// <summary>Provides the tooltips that explain over a part of the HUD why an action failed.</summary>
public sealed class FeedbackTooltipManager : Component
{
    public const float DEFAULT_TOOLTIP_ACTIVE_DURATION = 1;

    private readonly Stack<FeedbackTooltip> idle = new();

    /// <summary>The parent of the tooltips.</summary>
    public required Widget Screen { get; init; }

    public FeedbackTooltip GetFeedbackTooltip(Widget anchor)
    {
        if (!idle.TryPop(out var tooltip))
            tooltip = Screen.Add(new FeedbackTooltip { Released = idle.Push });

        tooltip.Target = anchor;
        tooltip.Object.IsActive = true;
        return tooltip;
    }

    protected override void Created() => ServiceLocator.Register(this);

    protected override void Destroyed() => ServiceLocator.Unregister(this);
}

/// <summary>A text that appears over its target, stays for a moment and disappears.</summary>
public sealed class FeedbackTooltip : Widget
{
    private const float Seconds = 0.16f;
    private const float LetterSize = 17;

    private Tween tween = null!;
    private string text = "";

    public required Action<FeedbackTooltip> Released { get; init; }

    public Widget? Target { get; set; }

    /// <summary>Shows the tooltip, and emits a value once it is fully visible.</summary>
    public IObservable<Unit> Show(string localizationTerm) => Observable.Defer(() =>
    {
        text = World.Translations[localizationTerm];
        tween.Restart();
        return WhenStill();
    });

    /// <summary>Hides the tooltip again after some seconds, and emits a value once it is gone.</summary>
    public IObservable<Unit> Show(string localizationTerm, float activeDuration) =>
        Show(localizationTerm).SelectMany(_ => World.After(activeDuration)).SelectMany(_ => Hide());

    public IObservable<Unit> Hide() => Observable.Defer(() =>
    {
        tween.PlayBackwards();
        return WhenStill().Do(_ =>
        {
            Object.IsActive = false;
            Released(this);
        });
    });

    protected override void Created() => tween = new(this, Seconds, part => Opacity = part, Ease.Out);

    protected override void Draw(ScreenText screen)
    {
        if (Target is not { IsDestroyed: false } target)
            return;

        var size = new Vector2(screen.Measure(text, LetterSize, TextFace.Text) + 24, 32);
        var widest = screen.Size.X - size.X / 2 - 12;
        var place = new Vector2(MathF.Min(target.Area.Middle.X, widest), target.Area.High.Y + 26 + 10 * Opacity);
        screen.Box(place, size, 10, Palette.Ink.WithOpacity(0.94f), Palette.Tile, 2);
        screen.Add(new(ScreenItemKind.Text, place - new Vector2(0, LetterSize * 0.34f), new(LetterSize))
        {
            Text = text, Color = Color.White, Align = TextAlign.Center, Face = TextFace.Text,
        });
    }

    private IObservable<Unit> WhenStill() => World.Updates.Where(_ => !tween.IsPlaying).Take(1).AsUnit();
}
