namespace Borvane.Engine;

/// <summary>
/// A bone, which turns about its pivot. The pivot is given in the model's space, in the rest pose. Parents come before their
/// children.
/// </summary>
/// <param name="Parent">The index of its parent; -1 for none.</param>
public readonly record struct Bone(string Name, int Parent, Vector3 Pivot);

/// <summary>How a bone differs from the rest pose: it turns about its pivot, then moves.</summary>
public readonly record struct BonePose(Quaternion Turn, Vector3 Move)
{
    public static readonly BonePose Rest = new(Quaternion.Identity, Vector3.Zero);

    public static BonePose Blend(in BonePose from, in BonePose to, float part) =>
        new(Quaternion.Lerp(from.Turn, to.Turn, part), Vector3.Lerp(from.Move, to.Move, part));

    /// <summary>Blends another pose into a pose by a weight, for the bones whose bit is set.</summary>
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
            throw new ArgumentException($"A skeleton can have {MostBones} bones at most, this one has {bones.Length}.", nameof(bones));

        for (var i = 0; i < bones.Length; i++)
        {
            if (bones[i].Parent >= i)
                throw new ArgumentException($"Bone '{bones[i].Name}' comes before its parent: list the parent first.", nameof(bones));
        }

        this.bones = bones;
    }

    private Skeleton(Bone[] bones, float size)
    {
        this.bones = bones;
        Size = size;
    }

    public ReadOnlySpan<Bone> Bones => bones;

    /// <summary>Its size relative to the skeleton that it was scaled from.</summary>
    public float Size { get; } = 1;

    /// <summary>The same bones, larger or smaller. Poses fit both.</summary>
    public Skeleton Scale(float factor) =>
        new(Array.ConvertAll(bones, bone => bone with { Pivot = bone.Pivot * factor }), Size * factor);

    /// <summary>Returns a mask with the bits of a bone and of all bones below it.</summary>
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
    /// Keeps the directions of some bones of a pose when the other bones take another pose: arms keep aiming while the legs run
    /// in another direction.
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

    /// <summary>
    /// Computes the skinning matrix of each bone, which moves vertices from the rest pose to where the pose puts them.
    /// </summary>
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
