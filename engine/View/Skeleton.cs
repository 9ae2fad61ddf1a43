namespace Borvane.Engine;

/// <summary>A bone turns about its pivot, given in the model's space at rest. Parents stand before their children.</summary>
/// <param name="Parent">The place of its parent; -1 for none.</param>
public readonly record struct Bone(string Name, int Parent, Vector3 Pivot);

/// <summary>What a bone does away from rest: it turns about its pivot, then moves.</summary>
public readonly record struct BonePose(Quaternion Turn, Vector3 Move)
{
    public static readonly BonePose Rest = new(Quaternion.Identity, Vector3.Zero);

    public static BonePose Blend(in BonePose from, in BonePose to, float part) =>
        new(Quaternion.Lerp(from.Turn, to.Turn, part), Vector3.Lerp(from.Move, to.Move, part));

    /// <summary>Lays one pose over another, as strongly as its weight, on the bones that have a bit.</summary>
    public static void Blend(Span<BonePose> pose, ReadOnlySpan<BonePose> over, float weight, ulong bones = ulong.MaxValue)
    {
        for (var i = 0; i < pose.Length; i++)
        {
            if ((bones >> i & 1) != 0)
                pose[i] = weight >= 1 ? over[i] : Blend(pose[i], over[i], weight);
        }
    }
}

/// <summary>The bones of a model.</summary>
public sealed class Skeleton
{
    public const int MostBones = 48;

    private readonly Bone[] bones;

    public Skeleton(params Bone[] bones)
    {
        if (bones.Length > MostBones)
            throw new ArgumentException($"A skeleton has {MostBones} bones at most, this one {bones.Length}.", nameof(bones));

        for (var i = 0; i < bones.Length; i++)
        {
            if (bones[i].Parent >= i)
                throw new ArgumentException($"Bone '{bones[i].Name}' stands before its parent.", nameof(bones));
        }

        this.bones = bones;
    }

    private Skeleton(Bone[] bones, float size)
    {
        this.bones = bones;
        Size = size;
    }

    public ReadOnlySpan<Bone> Bones => bones;

    /// <summary>How much larger it is than the skeleton that it was made from.</summary>
    public float Size { get; } = 1;

    /// <summary>The same bones, larger or smaller. Poses fit both.</summary>
    public Skeleton Scale(float factor) =>
        new(Array.ConvertAll(bones, bone => bone with { Pivot = bone.Pivot * factor }), Size * factor);

    /// <summary>A bit for a bone and for each that hangs on it.</summary>
    public ulong From(int bone)
    {
        var found = 1ul << bone;
        for (var i = bone + 1; i < bones.Length; i++)
        {
            if ((found >> bones[i].Parent & 1) != 0)
                found |= 1ul << i;
        }

        return found;
    }

    /// <summary>
    /// Lets some bones of a pose look where they do now when they stand on the other bones of another pose: arms keep aiming
    /// over legs that run elsewhere.
    /// </summary>
    internal void Keep(Span<BonePose> pose, ReadOnlySpan<BonePose> on, ulong kept)
    {
        for (var i = 0; i < bones.Length; i++)
        {
            var parent = bones[i].Parent;
            if (parent >= 0 && (kept >> i & 1) != 0 && (kept >> parent & 1) == 0)
                pose[i] = pose[i] with { Turn = Quaternion.Conjugate(TurnOf(parent, on)) * TurnOf(parent, pose) * pose[i].Turn };
        }
    }

    /// <summary>Works out where a pose puts each bone: a matrix that moves what follows it from rest to its place.</summary>
    public void Pose(ReadOnlySpan<BonePose> pose, Span<Matrix4x4> palette)
    {
        for (var i = 0; i < bones.Length; i++)
        {
            ref readonly var bone = ref bones[i];
            var own = Matrix4x4.CreateFromQuaternion(pose[i].Turn);
            own.Translation = bone.Pivot + pose[i].Move * Size - Vector3.TransformNormal(bone.Pivot, own);
            palette[i] = bone.Parent < 0 ? own : own * palette[bone.Parent];
        }
    }

    private Quaternion TurnOf(int bone, ReadOnlySpan<BonePose> pose) =>
        bones[bone].Parent < 0 ? pose[bone].Turn : TurnOf(bones[bone].Parent, pose) * pose[bone].Turn;
}
