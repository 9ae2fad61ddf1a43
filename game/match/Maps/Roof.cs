namespace Borvane.Game.Match.Maps;

/// <summary>A roof that goes out of the way of whoever looks into the house, and takes the walls before him along.</summary>
public sealed class Roof : Component
{
    private const float Seconds = 0.25f;
    private const int Slices = 4;

    /// <summary>Metres by which a character's middle may be past the edge while half of it is still hidden.</summary>
    private const float Shoulder = 0.4f;

    /// <summary>How squarely a wall faces the eye that hides what is behind it.</summary>
    private const float Facing = 0.35f;

    private ModelView view = null!;

    public bool IsOpen { get; set; }

    /// <summary>Somebody looks at what is in the house, not at what is behind it.</summary>
    public bool IsEntered { get; set; }

    /// <summary>South, west, north and east, as if the house were not turned.</summary>
    public required ModelView[] Walls { get; init; }

    /// <summary>Half its width, its height from eaves to ridge, and half its depth.</summary>
    public required Vector3 Extent { get; init; }

    /// <summary>How high its eaves are.</summary>
    public required float Foot { get; init; }

    /// <summary>Whether it is in the way of somebody who looks down at a place.</summary>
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

    /// <summary>Whether a place lies below it.</summary>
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
