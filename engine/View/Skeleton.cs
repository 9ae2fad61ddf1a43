namespace Borvane.Engine;

/// <summary>A bone turns about its pivot, given in the model's space at rest. Parents stand before their children.</summary>
/// <param name="Parent">The place of its parent; -1 for none.</param>
public readonly record struct Bone(string Name, int Parent, Vector3 Pivot);

/// <summary>What a bone does away from rest: it turns about its pivot, then moves.</summary>
public readonly record struct BonePose(Quaternion Turn, Vector3 Move)
{
    public static readonly BonePose Rest = new(Quaternion.Identity, Vector3.Zero);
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

    public ReadOnlySpan<Bone> Bones => bones;

    public int IndexOf(string name) => Array.FindIndex(bones, bone => bone.Name == name);

    /// <summary>Works out where a pose puts each bone: a matrix that moves what follows it from rest to its place.</summary>
    public void Pose(ReadOnlySpan<BonePose> pose, Span<Matrix4x4> palette)
    {
        for (var i = 0; i < bones.Length; i++)
        {
            ref readonly var bone = ref bones[i];
            var own = Matrix4x4.CreateFromQuaternion(pose[i].Turn);
            own.Translation = bone.Pivot + pose[i].Move - Vector3.TransformNormal(bone.Pivot, own);
            palette[i] = bone.Parent < 0 ? own : own * palette[bone.Parent];
        }
    }
}
