using Borvane.Animation;

namespace Borvane.Client.Match.Characters;

/// <summary>Inverse kinematics of a leg: moves its ankle and turns hip and knee to match. The foot keeps its rotation.</summary>
internal readonly ref struct Reach
{
    private readonly Span<BonePose> pose;
    private readonly int leg;
    private readonly Quaternion hips;
    private readonly Vector3 hip;
    private readonly Vector3 knee;

    public Reach(Span<BonePose> pose, int leg)
    {
        this.pose = pose;
        this.leg = leg;
        hips = pose[Body.Hips].Turn;
        hip = PivotOf(Body.Hips) + pose[Body.Hips].Move + Vector3.Transform(PivotOf(leg) - PivotOf(Body.Hips), hips);
        knee = hip + Vector3.Transform(PivotOf(leg + 1) - PivotOf(leg), Thigh);
        Ankle = knee + Vector3.Transform(PivotOf(leg + 2) - PivotOf(leg + 1), Shin);
    }

    /// <summary>The position of the ankle on the shared skeleton.</summary>
    public Vector3 Ankle { get; }

    private Quaternion Thigh => hips * pose[leg].Turn;

    private Quaternion Shin => Thigh * pose[leg + 1].Turn;

    public void Put(Vector3 ankle)
    {
        var thigh = Thigh;
        var shin = Shin;
        var foot = Shin * pose[leg + 2].Turn;
        var upper = knee - hip;
        var lower = Ankle - knee;
        var (a, b) = (upper.Length(), lower.Length());
        var distance = Math.Clamp(Vector3.Distance(hip, ankle), MathF.Abs(a - b) + 0.01f, (a + b) * 0.998f);
        var bent = MathF.PI - MathF.Acos(Math.Clamp((a * a + b * b - distance * distance) / (2 * a * b), -1, 1));
        var isBent = MathF.Acos(Math.Clamp(Vector3.Dot(upper, lower) / (a * b), -1, 1));
        var axis = Vector3.Cross(upper, lower).Unit() is var found && found != Vector3.Zero ? found : Vector3.UnitX;
        var bend = Quaternion.CreateFromAxisAngle(axis, bent - isBent);
        var swing = Between(upper + Vector3.Transform(lower, bend), ankle - hip);

        thigh = swing * thigh;
        shin = swing * bend * shin;
        Turn(leg, hips, thigh);
        Turn(leg + 1, thigh, shin);
        Turn(leg + 2, shin, foot);
    }

    private void Turn(int bone, Quaternion parent, Quaternion seen) =>
        pose[bone] = pose[bone] with { Turn = Quaternion.Normalize(Quaternion.Conjugate(parent) * seen) };

    private static Quaternion Between(Vector3 from, Vector3 to)
    {
        (from, to) = (Vector3.Normalize(from), Vector3.Normalize(to));
        return Quaternion.Normalize(new(Vector3.Cross(from, to), 1 + Vector3.Dot(from, to)));
    }

    private static Vector3 PivotOf(int bone) => Body.Skeleton.Bones[bone].Pivot;
}
