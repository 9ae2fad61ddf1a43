using Borvane.Game.Character;
using Borvane.Game.Combat;

namespace Borvane.Client.Match.Shots;

/// <summary>
/// Shows a thrown grenade. It tumbles through the air, then blinks on the ground faster and faster while a disc grows in its
/// circle. It explodes when the disc has reached the edge. The circles of opponents' grenades are red.
/// </summary>
public sealed class GrenadeView : Component
{
    private const float Tumble = 540;
    private const float RestHeight = 0.11f;

    /// <summary>Metres within which a blast moves the camera, and by which it moves it at most.</summary>
    private const float Felt = 14;

    /// <inheritdoc cref="Felt"/>
    private const float MostPush = 0.6f;

    private static readonly Model Body = Build();
    private static readonly Color EnemyColor = Color.Hex(0xFF4A30);
    private static readonly Color AlliedColor = Color.Hex(0x8FE3FF);

    private readonly GroundMark reach = new() { IsEnabled = false, EdgeWidth = 0.08f };
    private readonly GroundMark countdown = new() { IsEnabled = false, EdgeWidth = 0 };
    private PlayerManager players = null!;
    private ModelView body = null!;
    private Projectile? projectile;
    private Vector3 before;
    private Vector3 now;
    private float beat;

    public required Action<GrenadeView> Finished { get; init; }

    public void Register(Projectile thrown)
    {
        projectile = thrown;
        beat = 0;
        before = now = Position = thrown.ViewStartPosition;
        thrown.OnDespawn += GoOff;
        Object.IsActive = true;
    }

    protected override void Created()
    {
        body = Object.AddChild("body").Add(new ModelView { Model = Body });
        Object.Add(reach);
        Object.Add(countdown);
        players = ServiceLocator.Resolve<PlayerManager>();
    }

    protected override void LateUpdate()
    {
        if (projectile is null)
            return;

        if (projectile.Position != now)
        {
            before = now;
            now = projectile.Position;
        }

        Position = Vector3.Lerp(before, now, (float)World.Ticks.Fraction);
        var hasLanded = projectile.State.Value == ProjectileState.Detonating;
        if (hasLanded && !reach.IsEnabled)
            projectile.ProjectileData.VfxData?.PlaySfx(FxState.EnvironmentHit, Position);

        reach.IsEnabled = countdown.IsEnabled = hasLanded;
        if (hasLanded)
            Tick(projectile.Timer.Value / projectile.ProjectileData.DetonationTime);
        else
            body.Object.LocalRotation *= Rotations.FromEuler(new(Tumble * World.Clock.Delta, 0, 0));
    }

    private void Tick(float left)
    {
        Position = Position with { Y = RestHeight };
        beat += World.Clock.Delta * (4 + 12 * (1 - left));
        var light = MathF.Sin(beat * MathF.PI) is var wave && wave > 0 ? wave : 0;
        body.Overlay = EnemyColor.WithOpacity(light);

        // While spectating, the team of the followed character counts.
        var color = players.TrackedEntity.Value?.TeamId.Value == projectile!.TeamId ? AlliedColor : EnemyColor;
        reach.Radius = projectile.ProjectileData.AreaOfEffectRadius;
        reach.Fill = color.WithOpacity(0.1f);
        reach.Edge = color.WithOpacity(0.5f + 0.4f * light);
        countdown.Radius = reach.Radius * (1 - left);
        countdown.Fill = color.WithOpacity(0.12f + 0.16f * (1 - left));
    }

    private void GoOff(DespawnReason reason, Vector3 place)
    {
        if (reason == DespawnReason.Expire)
        {
            var above = place with { Y = 0.4f };
            World.View.Sparks.Throw(above, Vector3.UnitY, Sparks.Fire);
            World.View.Sparks.Throw(above, Vector3.UnitY, Sparks.Smoke);
            World.View.Sparks.Throw(above, Vector3.UnitY, Sparks.Splinters);
            Shake(place);
            projectile!.ProjectileData.VfxData?.PlaySfx(FxState.Expire, place);
        }

        projectile = null;
        reach.IsEnabled = countdown.IsEnabled = Object.IsActive = false;
        Finished(this);
    }

    /// <summary>Pushes the camera away from the blast, more so the closer the player is.</summary>
    private void Shake(Vector3 place)
    {
        if (players.TrackedEntity.Value is not { } player)
            return;

        var away = (player.Position - place).Flat();
        World.View.Jolt.Push(away.Unit() * MostPush * MathF.Max(0, 1 - away.Length() / Felt));
    }

    private static Model Build()
    {
        var mesh = new MeshBuilder { Color = Color.Hex(0x4E6B3A), Surface = new(Gloss: 120) };
        mesh.Turned(new(0, -0.13f, 0), [new(0, 0), new(0.08f, 0.02f), new(0.125f, 0.08f), new(0.13f, 0.14f), new(0.10f, 0.22f), new(0, 0.26f)]);
        mesh.Color = Color.Hex(0x3A4150);
        mesh.Surface = new(Gloss: 190);
        mesh.Box(new(0, 0.14f, 0), new(0.09f, 0.06f, 0.09f), 0.01f);
        mesh.Color = Color.Hex(0xE0B040);
        mesh.Box(new(0.05f, 0.10f, 0), new(0.03f, 0.14f, 0.05f), 0.008f);
        return new("grenade", mesh.Build());
    }
}
