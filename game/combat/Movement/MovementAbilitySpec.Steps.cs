using Borvane.Game.Character;
using Borvane.Game.Core;

namespace Borvane.Game.Combat;

/// <summary>The steps of a move and its collisions.</summary>
public partial class MovementAbilitySpec
{
    private const float ENVIRONMENT_HIT_MULTIPLIER = 1.5f;
    private const int MostHits = 10;

    private readonly ShapeHit[] hits = new ShapeHit[MostHits];
    private (float Speed, float Duration, float Distance) aim;

    protected virtual bool CheckEnvironmentCollision => false;

    protected virtual bool CheckCharacterCollision => false;

    protected virtual bool StopOnCollisionEnvironment => true;

    protected virtual bool StopOnCollisionCharacter => true;

    protected virtual bool HasEnvironmentCollided => false;

    protected virtual bool HasCharacterCollided => false;

    private CapsuleMover Mover => PlayerEntity.CharacterControl.Mover;

    protected virtual void InitializeCollisionCheck()
    {
    }

    protected virtual void CleanupCollisionCheck()
    {
    }

    protected virtual void OnHitCharacter(PlayerEntity target)
    {
    }

    protected virtual void OnHitEnvironment(Shape shape)
    {
    }

    /// <summary>Emits one value, when the move is over.</summary>
    private IObservable<Unit> Move(Vector3 direction) => Observable.Defer(() =>
    {
        var began = Time.Tick;
        var steps = 0u;
        var seen = Owner.LastClientTick;
        return Time.OnGameTick
            .Where(_ =>
            {
                // When an input is late, its step is made up for with the next one. A character that dies stops where it is.
                while (IsActive.Value && steps < Time.Tick - began)
                {
                    if (Step(++steps, direction, seen))
                        return true;
                }

                return !IsActive.Value;
            })
            .Take(1)
            .AsUnit();
    });

    /// <summary>Returns true if this was the last step.</summary>
    private bool Step(uint step, Vector3 direction, ViewTick seenAtStart)
    {
        var length = (float)Time.TickDelta;
        var remaining = totalDuration - length * step;
        var displacement = (direction * (movementSpeedOnActivation * SpeedAt(remaining)) + Owner.World.Options.Gravity) * length;
        CheckCollision(displacement, seenAtStart with { Tick = seenAtStart.Tick + step });
        if ((HasEnvironmentCollided && StopOnCollisionEnvironment) || (HasCharacterCollided && StopOnCollisionCharacter))
            return true;

        Mover.Move(displacement);
        return remaining <= 0;
    }

    private float SpeedAt(float remaining) => asset.RollSpeedCurve is { } curve
        ? asset.RollSpeedMultiplier * curve.Evaluate(1 - Math.Clamp(remaining / totalDuration, 0, 1))
        : 1;

    /// <summary>
    /// Checks for collisions ahead, with others rewound to where this character sees them. The rewound tick advances with each
    /// step, so that a client can't freeze others by reporting the same tick again.
    /// </summary>
    private void CheckCollision(Vector3 displacement, ViewTick seen)
    {
        if (!CheckCharacterCollision && !CheckEnvironmentCollision)
            return;

        var mask = (CheckCharacterCollision ? Layer.Mask.Character : 0) | (CheckEnvironmentCollision ? Layer.Mask.Environment : 0);
        var ahead = (displacement with { Y = 0 }).Unit();
        var from = (PlayerEntity.Position with { Y = 0 }) - ahead * CharacterHitRadius;
        var rewind = ServiceLocator.Resolve<ICharacterRollbackManager>();
        rewind.Rollback(seen, Owner.NetworkObject!);
        try
        {
            var count = Owner.World.Shapes.SphereCast(
                from, ahead, CharacterHitRadius, displacement.Length() + CharacterHitRadius, mask, hits, PlayerEntity.Object);
            for (var i = 0; i < count; i++)
                Meet(hits[i], ahead);
        }
        finally
        {
            rewind.Return();
        }
    }

    private void Meet(ShapeHit hit, Vector3 ahead)
    {
        // A shape that overlaps the sphere at its start is reported without a point.
        var way = (hit.Point - PlayerEntity.Position) with { Y = 0 };
        if (hit.Point == Vector3.Zero || Vector3.Dot(way.Unit(), ahead) < 0)
            return;

        if (hit.Shape.Layer == Layer.Character)
        {
            // The sphere is wider than a wall, so it may reach a character behind one.
            if (hit.Distance <= CharacterHitRadius
                && hit.Shape.TryGet<PlayerEntity>(out var target)
                && !Owner.World.Shapes.Raycast(PlayerEntity.Position, way.Unit(), way.Length(), Layer.Mask.Environment, out _))
                OnHitCharacter(target);
        }
        else if (hit.Distance <= Mover.Radius * ENVIRONMENT_HIT_MULTIPLIER)
        {
            OnHitEnvironment(hit.Shape);
        }
    }

    /// <summary>Returns how far the move goes at the current speed.</summary>
    private float CalculateAimDistance()
    {
        var speed = PlayerEntity.CharacterControl.MoveSpeed;
        if (speed == 0)
            return asset.AimLineDistance;

        if ((speed, totalDuration) == (aim.Speed, aim.Duration))
            return aim.Distance;

        var length = (float)Time.TickDelta;
        var distance = 0f;
        for (var remaining = totalDuration; remaining > 0; remaining -= length)
            distance += speed * SpeedAt(remaining) * MathF.Min(length, remaining);

        aim = (speed, totalDuration, distance);
        return distance;
    }
}
