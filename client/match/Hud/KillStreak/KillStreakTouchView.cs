using Borvane.Client.Ui.Look;

namespace Borvane.Client.Match.Hud;

/// <summary>
/// Shows the kill streak on the touch controls: a dot for each kill at the aircraft's button, which glows once the aircraft can
/// be called.
/// </summary>
public sealed class KillStreakTouchView : Widget
{
    private readonly CompositeDisposable disposables = [];
    private KillStreakViewModel killStreakViewModel = null!;
    private Tween readyAnimation = null!;
    private float glow;
    private bool started;

    /// <summary>The button; hidden once the aircraft has flown.</summary>
    public required SceneObject Root { get; init; }

    protected override void Created() => readyAnimation = new(this, 0.3f, part => glow = part);

    protected override void Started()
    {
        started = true;
        Bind();
    }

    protected override void Enabled()
    {
        if (started)
            Bind();
    }

    protected override void Disabled() => disposables.Clear();

    protected override void Draw(ScreenText screen)
    {
        if (killStreakViewModel is null || !Root.IsActive)
            return;

        var place = Area.Middle;
        var size = Area.Size.Y;
        if (glow > 0)
            screen.Ring(place, size + 10, 5, Palette.Honey.WithOpacity(glow));

        if (killStreakViewModel.CurrentState.Value == KillStreakViewModel.State.Activated)
            screen.Print(Numerals.Of(killStreakViewModel.ActiveCountdown.Value), place + new Vector2(0, size * 0.7f), 22);

        var most = killStreakViewModel.RequiredKillCount.Value;
        for (var i = 0; i < most; i++)
        {
            var (sin, cos) = MathF.SinCos((i - (most - 1) / 2f) * 0.42f);
            var color = i < killStreakViewModel.KillCount.Value ? Palette.Honey : Palette.Ink.WithOpacity(0.5f);
            screen.Disc(place + new Vector2(sin, -cos) * (size / 2 + 9), 10, color, Palette.Ink, 1.5f);
        }
    }

    private void Bind()
    {
        disposables.Clear();
        killStreakViewModel = new(disposables);
        killStreakViewModel.CurrentState
            .CombineLatest(killStreakViewModel.CanActivateAbility, static (state, can) => state == KillStreakViewModel.State.Ready && can)
            .Listen(this, disposables, isReady =>
            {
                if (isReady)
                    readyAnimation.PlayForwards();
                else
                    readyAnimation.PlayBackwards();
            });
        killStreakViewModel.CurrentState.Listen(this, disposables, state => Root.IsActive = state != KillStreakViewModel.State.Completed);
    }
}
