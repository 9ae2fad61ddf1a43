using Borvane.Game.Core;

namespace Borvane.Game.Bots;

/// <summary>Whether a shot at the target would hit nothing solid on its way.</summary>
public sealed class PhysicsRaycast : BotCondition
{
    public Parameter<BotBehaviour> Target = null!;
    public Parameter<float> AgentRadius = 0f;

    protected override bool Check() => LineOfFire.To(Target.Value, Bot, AgentRadius.Value).IsFree(Bot, aside: 0);
}

/// <summary>The same for a wide projectile.</summary>
public sealed class PhysicsRaycastWithWidth : BotCondition
{
    public Parameter<BotBehaviour> Target = null!;
    public Parameter<float> AgentRadius = 0f;
    public Parameter<float> ProjectileWidth = 0f;

    protected override bool Check()
    {
        var line = LineOfFire.To(Target.Value, Bot, AgentRadius.Value);
        return line.IsFree(Bot, ProjectileWidth.Value / 2) && line.IsFree(Bot, -ProjectileWidth.Value / 2);
    }
}

/// <summary>The path of a shot, which starts at the surface of the character that fires.</summary>
internal readonly record struct LineOfFire(Vector3 Origin, Vector3 Direction, float Length)
{
    public static LineOfFire To(BotBehaviour target, BotBehaviour from, float radius)
    {
        var way = target.Position - from.Position;
        var direction = (way with { Y = from.AbilityHeight }).Unit();
        return new(from.Position + direction * radius, direction, way.Length());
    }

    public bool IsFree(BotBehaviour from, float aside) =>
        !from.World.Shapes.Raycast(Origin + new Vector3(Direction.Z, 0, -Direction.X) * aside, Direction, Length, Layer.Mask.Environment, out _);
}
