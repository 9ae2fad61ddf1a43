using Borvane.Game.Core;

namespace Borvane.Game.Bots;

/// <summary>Saves the enemy that is nearest to the aircraft's caster.</summary>
public sealed class AircraftTryGetNearestEnemy : TryGetNearestEnemy;

/// <summary>Compares the distance from the aircraft to a target in metres, ignoring height.</summary>
public sealed class AircraftCheckDistanceToTarget : CheckDistanceToTarget;

/// <summary>
/// Fires at a character for a while. Without a weapon it only aims, so that the character sees that it is the target.
/// </summary>
public sealed class AircraftCastAtPlayer : CastAtPlayer;

/// <summary>Flies to a place above its target.</summary>
public sealed class AircraftSeekToTarget : Seeking
{
    public Parameter<float> StoppingDistance = 0.1f;

    protected override float Distance => StoppingDistance.Value;
}

/// <summary>Whether a shot down at the target would hit nothing solid: no wall, and no roof.</summary>
public sealed class AircraftPhysicsRaycast : BotCondition
{
    public Parameter<BotBehaviour> Target = null!;
    public Parameter<float> AgentRadius = 0f;

    protected override bool Check()
    {
        var target = Target.Value.Position with { Y = Target.Value.AbilityHeight };
        var way = target - Driver.Position;
        return !Driver.World.Shapes.Raycast(
            Driver.Position + way.Unit() * AgentRadius.Value, way, way.Length(), Layer.Mask.Environment, out _);
    }
}
