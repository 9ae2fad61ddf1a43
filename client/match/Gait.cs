using Borvane.Game.Character;

namespace Borvane.Client.Match;

/// <summary>Lets a figure's legs keep up with it.</summary>
public sealed class Gait : Component
{
    /// <summary>Of a whole turn of the legs, for each metre.</summary>
    private const float TurnsToMetre = 0.36f;

    private ModelView view = null!;
    private Wanderer wanderer = null!;
    private float phase;
    private float run;

    protected override void Created() => (view, wanderer) = (Get<ModelView>()!, Get<Wanderer>()!);

    protected override void LateUpdate()
    {
        var delta = World.Clock.Delta;
        phase = (phase + wanderer.Speed * delta * TurnsToMetre * MathF.Tau) % MathF.Tau;
        run += (Math.Clamp(wanderer.Speed / 4, 0, 1) - run) * (1 - MathF.Exp(-12 * delta));
        Figure.Pose(view, phase, run);
    }
}
