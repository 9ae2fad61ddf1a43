using Borvane.Animation;

namespace Borvane.Client.Match.Characters;

/// <summary>The proportions of a body, as factors: 1 is average.</summary>
/// <param name="Width">Shoulders, hips and limbs.</param>
/// <param name="Belly">How far the belly stands out.</param>
/// <param name="Size">The whole body, with its bones.</param>
public sealed record Build(float Width = 1, float Belly = 1, float Limbs = 1, float Head = 1, float Size = 1);

/// <summary>
/// Builds the model of a character on the shared skeleton: body parts first, then what it wears. Positions are in metres, on a
/// standing figure of 1.8 m.
/// </summary>
/// <param name="isCloseUp">
/// Makes rounder shapes and all small parts. A model that is only seen from above needs a third of that.
/// </param>
public sealed partial class FigureBuilder(Build build, bool isCloseUp)
{
    private const float SmallestFromAbove = 0.035f;
    private const float Gloss = 170;

    private readonly MeshBuilder mesh = new();

    public Build Build { get; } = build;

    public Color Skin { get; set; } = Color.Hex(0xF0B48A);

    /// <summary>How much the parts that are added from now on glow, 0 to 1.</summary>
    public float Glow { get; set; }

    /// <summary>Whether the parts that are added from now on are shiny.</summary>
    public bool IsMetal { get; set; }

    public Model Finish(string name)
    {
        var built = mesh.Build();
        var vertices = Array.ConvertAll(built.Vertices, vertex => vertex with { Position = vertex.Position * Build.Size });
        return new(name, new MeshData(vertices, built.Indices, built.Kind))
        {
            Skeleton = Body.Skeleton.Scale(Build.Size),
            Pivots = Array.ConvertAll(Body.Pivots, pivot => pivot with { Position = pivot.Position * Build.Size }),
        };
    }

    /// <summary>A rounded block that follows one bone.</summary>
    public void Block(int bone, Vector3 center, Vector3 size, Color color, float roundness = 0.4f, int steps = 1)
    {
        Begin(color);
        mesh.Follow(bone);
        var radius = MathF.Min(size.X, MathF.Min(size.Y, size.Z)) * roundness;
        if (isCloseUp || steps > 1)
            mesh.Cushion(center, size, radius, isCloseUp ? steps : steps - 1);
        else
            mesh.Box(center, size, radius * 0.7f);
    }

    /// <summary>The same block on both sides of the body: on a bone of the right side and on its counterpart.</summary>
    public void Blocks(int rightBone, Vector3 center, Vector3 size, Color color, float roundness = 0.4f)
    {
        Block(rightBone, center, size, color, roundness);
        Block(Twin(rightBone), center with { X = -center.X }, size, color, roundness);
    }

    /// <summary>A rod with round ends that follows one bone.</summary>
    public void Rod(int bone, Vector3 from, Vector3 to, float radius, Color color, float? end = null, int sides = 7)
    {
        Begin(color);
        mesh.Follow(bone);
        mesh.Rod(from, to, radius, end, isCloseUp ? sides : 5);
    }

    /// <summary>A shape as if made on a lathe, such as a hat, on one bone. Its outline is radius and height, upwards.</summary>
    public void Turned(int bone, Vector3 foot, Color color, ReadOnlySpan<Vector2> outline, float depth = 1, Vector3 tilt = default)
    {
        Begin(color);
        mesh.Follow(bone);
        mesh.Transform = Matrix4x4.CreateScale(1, 1, depth) * Matrix4x4.CreateFromQuaternion(Rotations.FromEuler(tilt)) * Matrix4x4.CreateTranslation(foot);
        mesh.Turned(Vector3.Zero, outline, isCloseUp ? 20 : 11);
        mesh.Transform = Matrix4x4.Identity;
    }

    /// <summary>A ring around a part of the body: a band, a cuff, a belt.</summary>
    public void Ring(int bone, Vector3 foot, float radius, float height, Color color, float depth = 1, Vector3 tilt = default) =>
        Turned(bone, foot, color, [new(radius * 0.8f, 0), new(radius, height * 0.2f), new(radius, height * 0.8f), new(radius * 0.8f, height)], depth, tilt);

    /// <summary>A ring on each side of the body.</summary>
    public void Rings(int rightBone, Vector3 foot, float radius, float height, Color color)
    {
        Ring(rightBone, foot, radius, height, color);
        Ring(Twin(rightBone), foot with { X = -foot.X }, radius, height, color);
    }

    /// <summary>A lump, as hair and beards are.</summary>
    public void Lump(int bone, Vector3 center, Vector3 radii, Color color, float roughness = 0.1f, uint seed = 1)
    {
        var largest = MathF.Max(radii.X, MathF.Max(radii.Y, radii.Z));
        if (!isCloseUp && largest < SmallestFromAbove)
            return;

        Begin(color);
        mesh.Follow(bone);
        mesh.Blob(center, radii, roughness, roughness * 3, isCloseUp && largest > 0.06f ? 2 : isCloseUp || largest > 0.06f ? 1 : 0, seed);
    }

    /// <summary>A plate at any angle, as visors, blades and straps are.</summary>
    public void Plate(int bone, Vector3 center, Vector3 size, Color color, Vector3 tilt = default, float bevel = 0.012f)
    {
        if (!isCloseUp && MathF.Max(size.X, MathF.Max(size.Y, size.Z)) < SmallestFromAbove * 2)
            return;

        Begin(color);
        mesh.Follow(bone);
        mesh.Transform = Matrix4x4.CreateFromQuaternion(Rotations.FromEuler(tilt)) * Matrix4x4.CreateTranslation(center);
        mesh.Box(Vector3.Zero, size, isCloseUp ? bevel : 0);
        mesh.Transform = Matrix4x4.Identity;
    }

    private static int Twin(int rightBone) => rightBone switch
    {
        Body.RightArm or Body.RightForearm or Body.RightHand or Body.RightLeg or Body.RightShin or Body.RightFoot => rightBone + 3,
        _ => rightBone,
    };

    private void Begin(Color color)
    {
        mesh.Color = color;
        mesh.Surface = new(Glow: (byte)(Glow * 255), Gloss: IsMetal ? (byte)Gloss : (byte)0);
    }
}
