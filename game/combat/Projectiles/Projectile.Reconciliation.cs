using Borvane.Game.Core;

namespace Borvane.Game.Combat;

/// <summary>Reconciles the owner's copy with the server's.</summary>
public sealed partial class Projectile
{
    private const float SamePlace = 0.1f;
    private const float SameAngle = 0.1f;

    /// <summary>
    /// Called when the server has fired the same projectile. A copy that started elsewhere restarts from the server's position
    /// and catches up.
    /// </summary>
    public void Reconcile(Vector3 initialPosition, Quaternion initialRotation, ProjectileData data)
    {
        life.HasReconciled = true;
        if (DespawnReason != DespawnReason.None)
            return;

        if (Vector3.DistanceSquared(life.AbilityPosition, initialPosition) < SamePlace
            && data == ProjectileData
            && life.AbilityRotation.AngleTo(initialRotation) < SameAngle)
            return;

        PlaceAt(initialPosition, initialRotation);
        ProjectileData = data;
        CurrentSpeed = data.Speed;
        life.ChecksForCollision = CheckForCollisionAtStart;
        CheckMuzzle();
        FastForward(life.TickElapsed);
    }

    /// <summary>Simulates several ticks at once. It stops before an obstacle, which the next tick then hits.</summary>
    public void FastForward(uint tickAhead)
    {
        var tickLength = (float)ServiceLocator.Resolve<IGameplayTimeService>().TickDelta;
        if (ProjectileData.MovementType == ProjectileMovementType.Linear)
            FastForwardLine(tickAhead * tickLength, tickLength);
        else
            FastForwardArc(tickAhead, tickLength);
    }

    private void FastForwardLine(float seconds, float tickLength)
    {
        var distance = MathF.Min(seconds * ProjectileData.Speed, ProjectileData.Range);
        if (World.Shapes.SphereCast(
            Position, Object.Forward, ProjectileRadius, distance + COLLISION_WIDTH, ProjectileData.CollisionMask, out var hit, Caster!.Object))
            distance = MathF.Max(0, hit.Distance - ProjectileData.Speed * tickLength);

        Position += Object.Forward * distance;
        life.DistTravelled = distance;
    }

    private void FastForwardArc(uint tickAhead, float tickLength)
    {
        var place = Position;
        var travelled = 0f;
        var ticks = 0u;
        for (; ticks < tickAhead; ticks++)
        {
            var next = ArcPoint((ticks + 1) * tickLength / Lifetime);
            var step = Vector3.Distance(place, next);
            if (World.Shapes.SphereCast(
                place, (next - place).Unit(), ProjectileRadius, step, ProjectileData.CollisionMask, out _, Caster!.Object))
                break;

            travelled += step;
            place = next;
        }

        Position = place;
        life.DistTravelled = travelled;
        Parabola = Parabola with { Delta = ticks * tickLength };
    }
}
