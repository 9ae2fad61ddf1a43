using Borvane.Client.Flow.State;
using Borvane.Client.Ui.Look;
using Borvane.Game.Character;
using Borvane.Game.Combat;

namespace Borvane.Client.Match.Hud;

/// <summary>
/// Draws a crosshair in place of the system's pointer. The ring around it shows how full the clip is, or the progress of a
/// reload. Each hit is marked, and a kill with a skull.
/// </summary>
public sealed class ReticleUi : Widget
{
    private const float HitSeconds = 0.18f;
    private const float KillSeconds = 0.7f;
    private const float SwapSeconds = 0.25f;
    private const float RingSize = 58;

    private static readonly Color Back = Palette.Ink.WithOpacity(0.7f);

    private PlayerManager playerManager = null!;
    private IReadOnlyReactiveProperty<ClientState> state = null!;
    private ReloadAlertViewModel reloadAlert = null!;
    private UIAssetFinder assetFinder = null!;
    private InputModel inputModel = null!;
    private double hitAt = double.NegativeInfinity;
    private double killAt = double.NegativeInfinity;
    private double swapAt = double.NegativeInfinity;

    public required KillEvent KillEvent { get; init; }

    public required DamageEvent DamageEvent { get; init; }

    /// <summary>How much of the ring is full.</summary>
    public float CircleAmmo { get; private set; }

    /// <summary>The system's pointer stays visible for menus, and while the player has no living character.</summary>
    private bool HidesPointer => inputModel.IsMouseFiringEnabled.Value
        && !inputModel.IsControllerActive.Value
        && state.Value is ClientState.WaitingToStart or ClientState.InGame
        && World.Selection.Selected is null
        && playerManager.PlayerEntity.Value is { IsAlive.Value: true };

    protected override void Created() => ServiceLocator.Register(this);

    protected override void Started()
    {
        playerManager = ServiceLocator.Resolve<PlayerManager>();
        reloadAlert = ServiceLocator.Resolve<ReloadAlertViewModel>();
        assetFinder = ServiceLocator.Resolve<UIAssetFinder>();
        inputModel = ServiceLocator.Resolve<InputModel>();
        state = ServiceLocator.Resolve<IClientStateMachine>().State;
        playerManager.PlayerEntity.Select(player => player?.IsSwitchingWeapon ?? Observable.Never<bool>())
            .Switch()
            .Where(switches => switches)
            .Listen(this, _ => swapAt = World.Clock.Time);
    }

    protected override void Enabled()
    {
        KillEvent.OnClientTrigger += OnKillEvent;
        DamageEvent.OnClientTrigger += OnHit;
    }

    protected override void Disabled()
    {
        KillEvent.OnClientTrigger -= OnKillEvent;
        DamageEvent.OnClientTrigger -= OnHit;
        World.Input.Pointer.IsShown = true;
    }

    protected override void Destroyed() => ServiceLocator.Unregister(this);

    protected override void LateUpdate() => World.Input.Pointer.IsShown = !HidesPointer;

    protected override void Draw(ScreenText screen)
    {
        if (state is null || !HidesPointer || playerManager.PlayerEntity.Value is not { IsAlive.Value: true } player)
            return;

        var place = screen.Pointer;
        var isReloading = player.IsReloading.Value;
        CircleAmmo = Math.Clamp(isReloading ? 1 - player.WeaponManager.ReloadDurationPercentage.Value : player.AmmoPercentage.Value, 0, 1);
        var color = reloadAlert.IsShowingReloadAlert.Value ? assetFinder.AmmoAlertColor : assetFinder.AmmoNormalColor;
        screen.Ring(place, RingSize, 8, isReloading ? assetFinder.AmmoAlertColor.WithOpacity(0.55f) : Back);
        screen.Ring(place, RingSize - 3, 5, color, CircleAmmo);
        var turn = 90 * (1 - Ease.Out(Passed(swapAt, SwapSeconds)));
        DrawCross(screen, place, turn, 10, new(4, 8), Color.White);
        if (Passed(hitAt, HitSeconds) is < 1 and var hit)
            DrawCross(screen, place, 45, 21 - 6 * hit, new(4.5f, 13), Color.White.WithOpacity(1 - hit * hit));

        if (Passed(killAt, KillSeconds) is < 1 and var kill)
            DrawKill(screen, place, kill);
    }

    /// <summary>Four strokes that point at the middle.</summary>
    private static void DrawCross(ScreenText screen, Vector2 place, float turn, float distance, Vector2 stroke, Color color)
    {
        for (var i = 0; i < 4; i++)
        {
            var angle = turn + i * 90;
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(angle));
            var at = place + new Vector2(-sin, cos) * distance;
            screen.Box(at, stroke + new Vector2(4), 4, Palette.Ink.WithOpacity(color.A / 255f * 0.8f), turn: angle);
            screen.Box(at, stroke, 2, color, turn: angle);
        }
    }

    private static void DrawKill(ScreenText screen, Vector2 place, float part)
    {
        var opacity = 1 - part * part * part;
        var size = RingSize * (1 + 0.35f * Ease.Out(part));
        screen.Ring(place, size, 6, Palette.Tile.WithOpacity(opacity));
        screen.Group(place + new Vector2(0, size / 2 + 20), opacity, 0.7f + 0.3f * Ease.Overshoot(MathF.Min(1, part * 4)));
        screen.Sign(Icons.Skull, place + new Vector2(0, size / 2 + 20), 34, Palette.Tile, 3);
        screen.EndGroup();
    }

    private float Passed(double since, float seconds) => (float)Math.Min(1, (World.Clock.Time - since) / seconds);

    private void OnKillEvent(KillEventContext context)
    {
        if (IsOwn(context.Caster))
            killAt = World.Clock.Time;
    }

    private void OnHit(DamageEventContext context)
    {
        if (IsOwn(context.Source) && !IsOwn(context.Target))
            hitAt = World.Clock.Time;
    }

    private bool IsOwn(Game.Abilities.AbilitySystemCharacter? character) =>
        character is not null && PlayerEntity.AuthorOf(character) is { } author && author == playerManager?.PlayerEntity.Value;
}
