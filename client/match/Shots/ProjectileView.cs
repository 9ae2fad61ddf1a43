using Borvane.Client.Match.Weapons;
using Borvane.Game.Character;
using Borvane.Game.Combat;

namespace Borvane.Client.Match.Shots;

/// <summary>
/// Draws the tracer of one shot. The shot itself moves once a tick. The tracer follows it smoothly, and flies on to where the
/// shot has ended before it disappears. Heavy shots leave a vapour trail for a while.
/// </summary>
public sealed class ProjectileView : Component
{
    private const float CATCH_UP_MULTIPLIER = 1.5f;

    /// <summary>
    /// Metres between the tracer and the shot's line of flight. Beyond this the shot was corrected, and its tracer starts again. A
    /// smaller gap only comes from the muzzle, which is drawn where it was a moment ago.
    /// </summary>
    private const float OffLine = 0.9f;

    /// <summary>The width of the glow, relative to the tracer. A bright line alone is hard to see on bright sand.</summary>
    private const float GlowWidth = 2.8f;

    private static readonly Color Own = Color.Hex(0xFFE08A);
    private static readonly Color OwnGlow = Color.Hex(0xFF7A00);
    private static readonly Color Foreign = Color.Hex(0xFF7A4A);
    private static readonly Color ForeignGlow = Color.Hex(0xC81E1E);

    private readonly LineView glow = new() { StartWidth = 0.02f, IsEnabled = false };
    private readonly LineView line = new() { IsGlowing = true, StartWidth = 0.02f, IsEnabled = false };
    private readonly LineView vapour = new() { IsEnabled = false };
    private WeaponFeel feel = null!;
    private FxStateData? effects;
    private Projectile? projectile;
    private DespawnReason despawnReason;
    private Vector3 targetPosition;
    private Vector3 start;
    private float projectileSpeed;
    private float reach;
    private float vapourLeft;

    public required Action<ProjectileView> Finished { get; init; }

    /// <summary>Whether the shot's end has a sound. One pellet of a volley is enough.</summary>
    public bool IsHeard { get; set; }

    /// <summary>Starts the tracer at the muzzle of the weapon as it is drawn.</summary>
    public void Register(Projectile shot, Vector3 muzzle, WeaponFeel look)
    {
        projectile = shot;
        feel = look;
        effects = shot.ProjectileData.VfxData;
        despawnReason = DespawnReason.None;
        projectileSpeed = shot.CurrentSpeed;
        reach = shot.ProjectileData.AreaOfEffectRadius;
        start = Position = targetPosition = muzzle;
        shot.OnDespawn += HandleDespawn;

        var isOwn = ServiceLocator.TryResolve<PlayerManager>(out var players) && players.TrackedEntity.Value?.TeamId.Value == shot.TeamId;
        line.EndColor = isOwn ? Own : Foreign;
        line.EndWidth = look.TracerWidth;
        line.StartColor = line.EndColor.WithOpacity(0);
        line.Points.Clear();
        glow.EndColor = (isOwn ? OwnGlow : ForeignGlow).WithOpacity(0.9f);
        glow.EndWidth = look.TracerWidth * GlowWidth;
        glow.StartColor = glow.EndColor.WithOpacity(0);
        glow.Points.Clear();

        // What is enabled first is drawn below.
        glow.IsEnabled = true;
        line.IsEnabled = IsEnabled = true;
        vapour.IsEnabled = look.VapourSeconds > 0;
        vapourLeft = 1;
    }

    protected override void Created()
    {
        Object.Add(glow);
        Object.Add(line);
        Object.Add(vapour);
    }

    protected override void LateUpdate()
    {
        if (line.IsEnabled)
            Fly();

        if (vapour.IsEnabled)
            FadeVapour();

        if (line.IsEnabled || vapour.IsEnabled)
            return;

        IsEnabled = false;
        Finished(this);
    }

    private void Fly()
    {
        // The tracer of a long barrel starts ahead of its shot, and waits until the shot has passed it.
        if (projectile is not null && Vector3.Dot(projectile.Position - Position, projectile.Object.Forward) > 0)
        {
            targetPosition = projectile.Position;
            projectileSpeed = projectile.CurrentSpeed;
        }

        var isThere = Follow(World.Clock.Delta);
        if (projectile is not null || !isThere)
            return;

        line.IsEnabled = glow.IsEnabled = false;
        Strike();
    }

    private bool Follow(float delta)
    {
        var way = targetPosition - Position;
        var distance = way.Length();
        var direction = way.Unit();
        if (projectile is not null && Vector3.Cross(way, projectile.Object.Forward).Length() > OffLine)
        {
            start = targetPosition;
            Position = targetPosition;
            distance = 0;
        }

        // One tick behind, the tracer flies as fast as the shot, so that it never has to wait for the next tick.
        var isLate = distance > projectileSpeed * (float)World.Ticks.TickDelta * 1.1f;
        var step = projectileSpeed * delta * (isLate ? CATCH_UP_MULTIPLIER : 1);
        Position = step >= distance ? targetPosition : Position + direction * step;

        var back = start - Position;
        var length = MathF.Min(back.Length(), projectileSpeed * feel.TracerSeconds);
        line.Points.Clear();
        line.Points.Add(Position + back.Unit() * length);
        line.Points.Add(Position);
        glow.Points.Clear();
        glow.Points.Add(Position + back.Unit() * MathF.Min(back.Length(), length * 2));
        glow.Points.Add(Position);
        return step >= distance;
    }

    /// <summary>The trail widens as it fades, first where the shot came from.</summary>
    private void FadeVapour()
    {
        if (!line.IsEnabled)
            vapourLeft -= World.Clock.Delta / feel.VapourSeconds;

        vapour.IsEnabled = vapourLeft > 0;
        vapour.Points.Clear();
        vapour.Points.Add(start);
        vapour.Points.Add(Position);
        vapour.StartWidth = feel.TracerWidth * (2 - vapourLeft);
        vapour.EndWidth = feel.TracerWidth * (1.4f - vapourLeft * 0.8f);
        vapour.StartColor = Color.White.WithOpacity(0.3f * vapourLeft * vapourLeft);
        vapour.EndColor = Color.White.WithOpacity(0.5f * MathF.Max(0, vapourLeft));
    }

    private void HandleDespawn(DespawnReason reason, Vector3 position)
    {
        despawnReason = reason;
        targetPosition = position;
        projectile = null;
    }

    private void Strike()
    {
        var sparks = World.View.Sparks;
        var back = start - Position;
        if (despawnReason == DespawnReason.HitEnvironment)
        {
            sparks.Throw(Position, back, Sparks.Wall.Times(feel.Impact));
            sparks.Throw(Position, back, Sparks.Dust.Times(feel.Impact));
            End(FxState.EnvironmentHit);
        }
        else if (despawnReason == DespawnReason.HitTarget)
        {
            sparks.Throw(Position, back, Sparks.Body.Times(feel.Impact));
        }
        else if (despawnReason == DespawnReason.Expire)
        {
            End(FxState.Expire);
        }
    }

    /// <summary>Plays the effects and sounds that the shot's data has for this end.</summary>
    private void End(FxState state)
    {
        effects?.Spawn(state, Position, Rotations.Look(Position - start), reach);
        if (IsHeard)
            effects?.PlaySfx(state, Position);
    }
}
