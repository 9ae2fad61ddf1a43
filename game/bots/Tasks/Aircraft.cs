using Borvane.Game.Core;

namespace Borvane.Game.Bots;

/// <summary>Saves the enemy who is nearest to the aircraft's caster.</summary>
public sealed class AircraftTryGetNearestEnemy : TryGetNearestEnemy;

/// <summary>Compares the metres from the aircraft to somebody or something, on the ground.</summary>
public sealed class AircraftCheckDistanceToTarget : CheckDistanceToTarget;

/// <summary>Fires at somebody for a while; without a weapon it only aims at him, and he sees that he is meant.</summary>
public sealed class AircraftCastAtPlayer : CastAtPlayer;

/// <summary>Flies over somebody or something.</summary>
public sealed class AircraftSeekToTarget : Seeking
{
    public Parameter<float> StoppingDistance = 0.1f;

    protected override float Distance => StoppingDistance.Value;
}

/// <summary>Whether a shot down at somebody would meet nothing solid: no wall, and no roof.</summary>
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
