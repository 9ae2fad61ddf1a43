using Borvane.Client.Ui.Look;

namespace Borvane.Client.Match.Hud;

/// <summary>Darkens the edges of the screen while the player's aircraft fights, as if seen from the aircraft.</summary>
public sealed class HelicopterVignetteView : Widget
{
    private const float Depth = 0.22f;
    private const float Darkness = 0.6f;

    private readonly CompositeDisposable disposables = [];
    private KillStreakViewModel killStreak = null!;
    private float shown;

    protected override void Started() => killStreak = new(disposables);

    protected override void Destroyed() => disposables.Dispose();

    protected override void Update() =>
        shown = Numbers.MoveTowards(shown, killStreak.CurrentState.Value == KillStreakViewModel.State.Activated ? 1 : 0, World.Clock.Delta * 3);

    protected override void Draw(ScreenText screen)
    {
        if (shown <= 0)
            return;

        var size = Area.Size;
        var middle = Area.Middle;
        var dark = Palette.Ink.WithOpacity(Darkness * shown);
        var clear = Palette.Ink.WithOpacity(0);
        var depth = size.Y * Depth;
        screen.Box(new(middle.X, size.Y - depth / 2), new(size.X, depth), 0, dark, lowColor: clear);
        screen.Box(new(middle.X, depth / 2), new(size.X, depth), 0, clear, lowColor: dark);
        screen.Box(new(depth / 2, middle.Y), new(size.Y, depth), 0, dark, lowColor: clear, turn: 90);
        screen.Box(new(size.X - depth / 2, middle.Y), new(size.Y, depth), 0, clear, lowColor: dark, turn: 90);
    }
}
