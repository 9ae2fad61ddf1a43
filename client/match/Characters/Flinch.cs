using Borvane.Animation;

namespace Borvane.Client.Match.Characters;

/// <summary>Bends the body of a character for a moment when it is hit, on top of its animation.</summary>
public sealed class Flinch
{
    private const float Seconds = 0.22f;
    private const float BackBends = 17;
    private const float HeadNods = 24;

    private float left;
    private Vector3 axis;

    /// <param name="from">The direction to the attacker, relative to the body.</param>
    public void Hit(Vector3 from)
    {
        left = Seconds;
        axis = Vector3.Cross(Vector3.UnitY, -from).Unit();
    }

    public void Advance(float delta) => left = MathF.Max(0, left - delta);

    public void Bend(Span<BonePose> pose)
    {
        if (left <= 0)
            return;

        // Bends fast and returns slowly.
        var part = left / Seconds;
        var strength = part > 0.75f ? (1 - part) * 4 : part / 0.75f;
        Add(pose, Body.Spine, BackBends * strength);
        Add(pose, Body.Head, HeadNods * strength);
    }

    private void Add(Span<BonePose> pose, int bone, float degrees) => pose[bone] = pose[bone] with
    {
        Turn = Quaternion.CreateFromAxisAngle(axis, float.DegreesToRadians(degrees)) * pose[bone].Turn,
    };
}
