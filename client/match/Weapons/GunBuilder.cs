namespace Borvane.Client.Match.Weapons;

/// <summary>Builds a weapon from its parts, larger than life so that it can be recognised from above.</summary>
internal sealed class GunBuilder(Color paint, bool shines)
{
    private const float Size = 1.25f;
    private static readonly Color Metal = Color.Hex(0x3A4150);

    private readonly MeshBuilder mesh = new() { Transform = Matrix4x4.CreateScale(Size) };
    private Vector3 muzzle;

    public Model Finish(string name) => new(name, mesh.Build()) { Pivots = [new(Guns.Muzzle, -1, muzzle * Size)] };

    public void Steel(Vector3 center, Vector3 size) => Box(center, size, Metal, 150);

    /// <summary>Adds a painted part: wood on plain weapons, colours on better ones.</summary>
    public void Paint(Vector3 center, Vector3 size)
    {
        Box(center, size, paint, 90);
        if (!shines)
            return;

        mesh.Color = Color.Hex(0x7CF6FF);
        mesh.Surface = new(Glow: 200);
        mesh.Box(center, new(size.X + 0.008f, size.Y * 0.22f, size.Z * 0.8f), 0.003f);
    }

    public void Grip(float length)
    {
        mesh.Color = paint.Shade(0.75f);
        mesh.Surface = default;
        Tilted(new(0, 0.05f - length / 2, -0.012f), new(0.044f, length, 0.058f), 14);
    }

    /// <summary>Rests on the shoulder.</summary>
    public void Stock(float length)
    {
        Steel(new(0, 0.070f, -0.04f - length / 4), new(0.036f, 0.036f, length / 2 + 0.06f));
        Paint(new(0, 0.035f, -0.02f - length * 0.75f), new(0.048f, 0.110f, length / 2));
    }

    public void Magazine(float place, float length, float tilt)
    {
        mesh.Color = Metal.Shade(0.7f);
        mesh.Surface = new(Gloss: 100);
        Tilted(new(0, 0.03f - length / 2, place), new(0.036f, length, 0.065f), -tilt);
    }

    public void Barrel(float height, float from, float to, float radius, float side = 0)
    {
        mesh.Color = Metal.Shade(0.85f);
        mesh.Surface = new(Gloss: 190);
        mesh.Rod(new(side, height, from), new(side, height, to), radius, sides: 8);
        if (to + radius > muzzle.Z)
            muzzle = new(0, height, to + radius);
    }

    /// <summary>Round, with its axis along the barrel.</summary>
    public void Drum(Vector3 center, float radius, float length)
    {
        mesh.Color = Metal.Shade(1.2f);
        mesh.Surface = new(Gloss: 190);
        Turned(center - new Vector3(0, 0, length / 2), [
            new(0, 0), new(radius * 0.9f, 0), new(radius, 0.01f), new(radius, length - 0.01f), new(radius * 0.9f, length), new(0, length)]);
    }

    public void Scope(float place, float length, float radius)
    {
        var center = new Vector3(0, 0.135f + radius, place);
        Steel(center - new Vector3(0, radius + 0.01f, 0), new(0.02f, 0.04f, length * 0.4f));
        Drum(center, radius, length);
        mesh.Color = Color.Hex(0x58D8F0);
        mesh.Surface = new(Glow: 90, Gloss: 255);
        Turned(center + new Vector3(0, 0, length / 2), [new(0, 0), new(radius * 0.75f, 0), new(0, 0.008f)]);
    }

    private void Box(Vector3 center, Vector3 size, Color color, byte gloss)
    {
        mesh.Color = color;
        mesh.Surface = new(Gloss: gloss);
        mesh.Box(center, size, 0.010f);
    }

    private void Tilted(Vector3 center, Vector3 size, float degrees)
    {
        var outer = mesh.Transform;
        mesh.Transform = Matrix4x4.CreateFromQuaternion(Rotations.FromEuler(new(degrees, 0, 0))) * Matrix4x4.CreateTranslation(center) * outer;
        mesh.Box(Vector3.Zero, size, 0.010f);
        mesh.Transform = outer;
    }

    private void Turned(Vector3 foot, ReadOnlySpan<Vector2> outline)
    {
        var outer = mesh.Transform;
        mesh.Transform = Matrix4x4.CreateRotationX(MathF.PI / 2) * Matrix4x4.CreateTranslation(foot) * outer;
        mesh.Turned(Vector3.Zero, outline, 12);
        mesh.Transform = outer;
    }
}
