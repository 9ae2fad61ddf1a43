namespace Borvane.Game.Match.Maps;

/// <summary>
/// A roof that fades out when it hides the followed character. If the character is in the house, the walls that face the camera
/// are lowered too.
/// </summary>
public sealed class Roof : Component
{
    private const float Seconds = 0.25f;
    private const int Slices = 4;

    /// <summary>
    /// How many metres a character's middle may be past the roof's edge while half of the character is still hidden.
    /// </summary>
    private const float Shoulder = 0.4f;

    /// <summary>
    /// A wall hides what is behind it if the cosine of the angle between its outer side and the camera is above this.
    /// </summary>
    private const float Facing = 0.35f;

    private ModelView view = null!;

    public bool IsOpen { get; set; }

    /// <summary>Whether the followed character is in the house, not behind it.</summary>
    public bool IsEntered { get; set; }

    /// <summary>South, west, north and east, as if the house were not turned.</summary>
    public required ModelView[] Walls { get; init; }

    /// <summary>Half its width, its height from eaves to ridge, and half its depth.</summary>
    public required Vector3 Extent { get; init; }

    /// <summary>How high its eaves are.</summary>
    public required float Foot { get; init; }

    /// <summary>Whether the roof hides a place from a camera above.</summary>
    public bool Hides(Vector3 place, Vector3 eye)
    {
        var (from, to) = (Object.ToLocal(place), Object.ToLocal(eye));
        for (var slice = 0; slice < Slices; slice++)
        {
            var part = slice / (float)Slices;
            var crossing = Vector3.Lerp(from, to, (Foot + Extent.Y * part - from.Y) / (to.Y - from.Y));
            if (MathF.Abs(crossing.X) < Extent.X + Shoulder && MathF.Abs(crossing.Z) < Extent.Z * (1 - part) + Shoulder)
                return true;
        }

        return false;
    }

    /// <summary>Whether a place lies below the roof.</summary>
    public bool Covers(Vector3 place)
    {
        var inside = Object.ToLocal(place);
        return MathF.Abs(inside.X) < Extent.X && MathF.Abs(inside.Z) < Extent.Z;
    }

    protected override void Created() => view = Get<ModelView>()!;

    protected override void Update()
    {
        view.Opacity = Glide(view.Opacity, !IsOpen);
        for (var side = 0; side < Walls.Length; side++)
            Walls[side].Lowered = Glide(Walls[side].Lowered, IsEntered && FacesEye(side));
    }

    private float Glide(float from, bool isOn) => Math.Clamp(from + (isOn ? 1 : -1) * World.Clock.Delta / Seconds, 0, 1);

    private bool FacesEye(int side)
    {
        var outwards = Vector3.Transform(-Vector3.UnitZ, Rotations.FromEuler(new(0, side * 90, 0)) * Rotation);
        return World.View.MainCamera is { } eye && Vector3.Dot(outwards, -eye.Object.Forward.Flat().Unit()) > Facing;
    }
}
