using Borvane.Client.Ui.Look;

namespace Borvane.Client.Match.Hud;

/// <summary>
/// Shows the kill streak around the aircraft's icon, as a ring with a segment for each kill that is needed. The numbers appear
/// with each kill, and when the player tries to call the aircraft too early. After its flight all of this is hidden until the
/// player's next life.
/// </summary>
public sealed class KillStreakView : Widget
{
    private const float ComeSeconds = 0.25f;
    private const float GoSeconds = 0.2f;

    private static readonly Color Missing = Color.Hex(0x5B6A96);

    private readonly CompositeDisposable disposables = [];
    private readonly NumberPair progressText = new("{0}/{1}");
    private readonly NumberPair countdownText = new("{0}s");
    private KillStreakViewModel killStreakViewModel = null!;
    private double progressAt = double.NegativeInfinity;
    private bool started;

    /// <summary>Seconds for which the numbers stay visible.</summary>
    public float InProgressActiveDuration { get; init; } = 2.5f;

    /// <summary>The icon of the ability; hidden once the aircraft has flown.</summary>
    public required SceneObject Root { get; init; }

    public KillStreakViewModel.State State => killStreakViewModel.CurrentState.Value;

    /// <summary>The numbers that are shown now, or an empty text.</summary>
    public string Progress { get; private set; } = "";

    public void ShowKillStreakProgress(int killCount, int requiredKillCount)
    {
        Progress = progressText.Write(Math.Min(killCount, requiredKillCount), requiredKillCount);
        progressAt = World.Clock.Time;
    }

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

    protected override void Update()
    {
        if (World.Clock.Time - progressAt > ComeSeconds + InProgressActiveDuration + GoSeconds)
            Progress = "";
    }

    protected override void Draw(ScreenText screen)
    {
        if (killStreakViewModel is null)
            return;

        var place = Area.Middle;
        var size = Area.Size.Y;
        switch (State)
        {
            case KillStreakViewModel.State.Activated:
                screen.Print(countdownText.Write(killStreakViewModel.ActiveCountdown.Value, 0), place, size * 0.46f, rim: 3.5f);
                break;
            case KillStreakViewModel.State.Ready when killStreakViewModel.CanActivateAbility.Value:
                var breath = 0.5f + 0.5f * (float)Math.Sin(World.Clock.Time * 5);
                screen.Ring(place, size + 8 + 6 * breath, 5, Palette.Honey.WithOpacity(0.6f + 0.4f * breath));
                break;
            case KillStreakViewModel.State.Completed:
                break;
            default:
                DrawPieces(screen, place, size);
                break;
        }

        if (Progress.Length > 0)
            DrawProgress(screen, place + new Vector2(size * 0.5f, size * 0.52f));
    }

    private void Bind()
    {
        disposables.Clear();
        killStreakViewModel = new(disposables);
        var streak = killStreakViewModel;
        streak.CurrentState.CombineLatest(streak.WasCastingSupportAbility, streak.KillCount, streak.RequiredKillCount, Says)
            .Where(says => says)
            .Listen(this, disposables, _ => ShowKillStreakProgress(streak.KillCount.Value, streak.RequiredKillCount.Value));
        streak.CurrentState.Listen(this, disposables, state =>
        {
            if (state is KillStreakViewModel.State.Ready or KillStreakViewModel.State.Activated)
                Progress = "";

            Root.IsActive = state != KillStreakViewModel.State.Completed;
        });
    }

    private static bool Says(KillStreakViewModel.State state, bool isAskedFor, int kills, int required) => required > 0 && state switch
    {
        KillStreakViewModel.State.InProgress => isAskedFor || kills < required,
        KillStreakViewModel.State.Inactive => isAskedFor,
        _ => false,
    };

    private void DrawPieces(ScreenText screen, Vector2 place, float size)
    {
        const float gap = 0.035f;
        var count = killStreakViewModel.RequiredKillCount.Value;
        for (var i = 0; i < count; i++)
        {
            var color = i < killStreakViewModel.KillCount.Value ? Palette.Honey : Missing;
            screen.Ring(place, size - 5, 7, color, 1f / count - gap, 360f * i / count + 180 * gap);
        }
    }

    private void DrawProgress(ScreenText screen, Vector2 place)
    {
        var age = (float)(World.Clock.Time - progressAt);
        var left = ComeSeconds + InProgressActiveDuration + GoSeconds - age;
        screen.Group(place, Math.Clamp(left / GoSeconds, 0, 1), Ease.Overshoot(MathF.Min(1, age / ComeSeconds)));
        screen.Print(Progress, place, 26, rim: 3);
        screen.EndGroup();
    }
}
