using Borvane.Animation;

namespace Borvane.Client.Match.Characters;

/// <summary>A body that was hit gives way for a moment, whatever else it does.</summary>
public sealed class Flinch
{
    private const float Seconds = 0.22f;
    private const float BackBends = 17;
    private const float HeadNods = 24;

    private float left;
    private Vector3 axis;

    /// <param name="from">Where the blow came from, seen from the body.</param>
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

        // Gives way at once and comes back slowly.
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
