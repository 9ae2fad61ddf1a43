using Borvane.Animation;
using static Borvane.Animation.Generated.CharacterAnimatorParameterHash;

namespace Borvane.Client.Match.Characters;

/// <summary>Turns hips and legs to where the body moves, while its arms aim. The clips only have four directions.</summary>
public sealed class Strides
{
    private const float SlowestRun = 1;
    private const float FarthestTurn = MathF.PI / 3;
    private const float TurnsIn = 0.08f;

    private Vector3 before;
    private float turn;

    /// <summary>Measures where the body moves. Has to be called once a frame.</summary>
    public void Follow(SceneObject body, Animator animator, float delta)
    {
        var moved = body.Position - before;
        before = body.Position;
        if (delta <= 0)
            return;

        var wanted = 0f;
        var speed = new Vector2(moved.X, moved.Z).Length() / delta;

        // A body that is faster than 20 m/s was teleported.
        if (speed is > SlowestRun and < 20)
        {
            var goes = MathF.Atan2(Vector3.Dot(moved, body.Right), Vector3.Dot(moved, body.Forward));
            var steps = MathF.Atan2(animator.GetFloat(ANIMATOR_FLOAT_PARAM_HORIZONTAL_MOVEMENT), animator.GetFloat(ANIMATOR_FLOAT_PARAM_VERTICAL_MOVEMENT));
            wanted = Math.Clamp(MathF.IEEERemainder(goes - steps, MathF.Tau), -FarthestTurn, FarthestTurn);
        }

        turn += (wanted - turn) * (1 - MathF.Exp(-delta / TurnsIn));
    }

    /// <summary>Applies the turn to a finished pose.</summary>
    public void Turn(Span<BonePose> pose)
    {
        var hips = pose[Body.Hips].Turn;
        var back = Quaternion.CreateFromAxisAngle(Vector3.UnitY, -turn);
        pose[Body.Hips] = pose[Body.Hips] with { Turn = Quaternion.Conjugate(back) * hips };
        pose[Body.Spine] = pose[Body.Spine] with { Turn = Quaternion.Conjugate(hips) * back * hips * pose[Body.Spine].Turn };
    }
}
