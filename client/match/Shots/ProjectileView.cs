using Borvane.Game.Character;
using Borvane.Game.Combat;

namespace Borvane.Client.Match.Shots;

/// <summary>
/// The light of one shot. The shot itself goes from tick to tick; its light follows at an even pace, and flies on to where the
/// shot has ended before it goes out.
/// </summary>
public sealed class ProjectileView : Component
{
    private const float CATCH_UP_MULTIPLIER = 1.5f;

    /// <summary>Seconds of its way that a shot is long.</summary>
    private const float Streak = 0.045f;

    /// <summary>Farther than this off its line the shot was corrected, and its light begins anew.</summary>
    private const float OffLine = 0.3f;

    private static readonly Color Own = Color.Hex(0xFFE08A);
    private static readonly Color Foreign = Color.Hex(0xFF7A4A);

    private readonly LineView line = new() { IsGlowing = true, StartWidth = 0.02f, EndWidth = 0.1f, IsEnabled = false };
    private Projectile? projectile;
    private DespawnReason despawnReason;
    private Vector3 targetPosition;
    private Vector3 start;
    private float projectileSpeed;

    public required Action<ProjectileView> Finished { get; init; }

    /// <summary>Begins where the shot is seen to leave the weapon.</summary>
    public void Register(Projectile shot, Vector3 muzzle)
    {
        projectile = shot;
        despawnReason = DespawnReason.None;
        projectileSpeed = shot.CurrentSpeed;
        start = Position = targetPosition = muzzle;
        shot.OnDespawn += HandleDespawn;

        var isOwn = ServiceLocator.TryResolve<PlayerManager>(out var players) && players!.TrackedEntity.Value?.TeamId.Value == shot.TeamId;
        line.EndColor = isOwn ? Own : Foreign;
        line.StartColor = line.EndColor.WithOpacity(0);
        line.Points.Clear();
        line.IsEnabled = IsEnabled = true;

        // Whoever stands before the barrel is hit before there is anything to see.
        if (shot.DespawnReason != DespawnReason.None)
            HandleDespawn(shot.DespawnReason, shot.DespawnPosition);
    }

    protected override void Created() => Object.Add(line);

    protected override void LateUpdate()
    {
        // A long barrel is ahead of its shot for a moment.
        if (projectile is not null && Vector3.Dot(projectile.Position - Position, projectile.Object.Forward) > 0)
            (targetPosition, projectileSpeed) = (projectile.Position, projectile.CurrentSpeed);

        var isThere = Follow(World.Clock.Delta);
        if (projectile is null && isThere)
            Finish();
    }

    private bool Follow(float delta)
    {
        var way = targetPosition - Position;
        var distance = way.Length();
        var direction = way.Unit();
        if (projectile is not null && Vector3.Cross(way, projectile.Object.Forward).Length() > OffLine)
            (start, Position, distance) = (targetPosition, targetPosition, 0);

        // One tick behind it goes as fast as the shot, so that it never has to wait for the next tick.
        var isLate = distance > projectileSpeed * (float)World.Ticks.TickDelta * 1.1f;
        var step = projectileSpeed * delta * (isLate ? CATCH_UP_MULTIPLIER : 1);
        Position = step >= distance ? targetPosition : Position + direction * step;

        var back = start - Position;
        var length = MathF.Min(back.Length(), projectileSpeed * Streak);
        line.Points.Clear();
        line.Points.Add(Position + back.Unit() * length);
        line.Points.Add(Position);
        return step >= distance;
    }

    private void HandleDespawn(DespawnReason reason, Vector3 position)
    {
        (despawnReason, targetPosition) = (reason, position);
        projectile = null;
    }

    private void Finish()
    {
        var sparks = World.View.Sparks;
        var back = start - Position;
        if (despawnReason == DespawnReason.HitEnvironment)
        {
            sparks.Throw(Position, back, Sparks.Wall);
            sparks.Throw(Position, back, Sparks.Dust);
        }
        else if (despawnReason == DespawnReason.HitTarget)
        {
            sparks.Throw(Position, back, Sparks.Body);
        }

        line.IsEnabled = IsEnabled = false;
        Finished(this);
    }
}
