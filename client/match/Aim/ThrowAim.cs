using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Core;

namespace Borvane.Client.Match.Aim;

/// <summary>Shows the arc of a throw and what its blast will reach while the player aims it.</summary>
public sealed class ThrowAim : Component
{
    private const int Segments = 24;
    private const float LevelTolerance = 0.1f;

    private static readonly Color Free = Color.Hex(0xFFF6D8);
    private static readonly Color Blocked = Color.Hex(0xF0402E);

    private readonly LineView arc = new() { StartWidth = 0.05f, EndWidth = 0.09f, IsGlowing = true, IsEnabled = false };
    private readonly GroundMark reach = new() { EdgeWidth = 0.06f, IsEnabled = false };
    private PlayerManager players = null!;

    protected override void Created()
    {
        Object.Add(arc);
        Object.Add(reach);
    }

    protected override void Started()
    {
        players = ServiceLocator.Resolve<PlayerManager>();
        World.ViewUpdates.Listen(this, _ => Show());
    }

    private void Show()
    {
        var player = players.PlayerEntity.Value;
        var thrown = player is { IsAlive.Value: true, GadgetManager.IsGadgetAbilityWindingUp: true }
            ? player.GadgetManager.GetGadgetAbilitySpec() as GadgetProjectileAbilitySpec
            : null;
        arc.IsEnabled = reach.IsEnabled = thrown is not null;
        if (thrown is null)
            return;

        // The throw fails where a tree or a wall stands in the way: the red has to be clear on grass too.
        var isBlocked = thrown.HitEnvironment.Value;
        var color = isBlocked ? Blocked : Free;
        var hand = player!.GraphicalObject.Position with { Y = player.AbilitySystemCharacter.AbilityPosition.Y };
        arc.Points.Clear();
        for (var i = 0; i <= Segments; i++)
            arc.Points.Add(MathUtility.ParabolaSteps(hand, thrown.TargetPosition, thrown.ProjectileData.ArcHeight, i / (float)Segments, LevelTolerance));

        arc.StartColor = color.WithOpacity(isBlocked ? 0.7f : 0.1f);
        arc.EndColor = color.WithOpacity(isBlocked ? 1 : 0.75f);
        Position = thrown.TargetPosition;
        reach.Radius = thrown.AreaOfEffectRadius;
        reach.Fill = color.WithOpacity(isBlocked ? 0.4f : 0.14f);
        reach.Edge = color.WithOpacity(isBlocked ? 1 : 0.7f);
    }
}
