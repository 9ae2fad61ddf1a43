using Borvane.Game.Character;
using Borvane.Game.Core;

namespace Borvane.Game.Match.Maps;

/// <summary>The sides of a house, as if it were not turned.</summary>
[Flags]
public enum Sides
{
    None = 0,
    South = 1,
    West = 2,
    North = 4,
    East = 8,
}

/// <summary>A half-timbered house that can be entered. Its roof is an object of its own and opens.</summary>
public class House : MapPiece
{
    public const float Height = 2.5f;
    protected const float Thickness = 0.26f;
    private const float DoorWidth = 1.6f;
    private const float DoorHeight = 2.05f;
    private const float Slope = 0.74f;
    private const float Eaves = 0.55f;

    protected static readonly Color Timber = Color.Hex(0x6F4A31);
    protected static readonly Color Stone = Color.Hex(0x9A9188);

    private static readonly (Color Plaster, Color Tiles)[] Paints =
    [
        (Color.Hex(0xF0DFC0), Color.Hex(0xCF5F41)),
        (Color.Hex(0xE9E3DA), Color.Hex(0x3D8A9C)),
        (Color.Hex(0xF3D9A8), Color.Hex(0xB9503F)),
        (Color.Hex(0xE6D3B8), Color.Hex(0x7A8F4A)),
        (Color.Hex(0xEFE6D2), Color.Hex(0xD98B3A)),
        (Color.Hex(0xA8563F), Color.Hex(0x5C5A6B)),
    ];

    /// <summary>Outer width and depth in metres.</summary>
    public Vector2 Size = new(8, 6);

    /// <summary>The sides with a door in their middle: at least two, so that a character inside can always escape.</summary>
    public Sides Doors = Sides.South | Sides.North;

    /// <summary>The id of the interior, unique on the map.</summary>
    public int Interior;

    protected (Color Plaster, Color Tiles) Paint => Paints[Variant % Paints.Length];

    protected override Model Model => ModelOf((GetType(), Size, Doors, Variant), Draw, DrawWallShade);

    private Model RoofModel => ModelOf((GetType(), nameof(Roof), Size, Variant), DrawRoof, DrawRoofShade);

    private IEnumerable<Model> WallModels => Enumerable.Range(0, 4)
        .Select(side => ModelOf((GetType(), nameof(Sides), side, Size, Doors, Variant), mesh => DrawWall(mesh, side)));

    public override void Prepare() => _ = (Model, RoofModel, WallModels.Count());

    // The ground around a house is bare earth.
    internal override void AddGround(GroundBuilder ground) =>
        ground.Square(GroundKind.Earth, At, Size + new Vector2(1.4f), Yaw);

    protected override void AddShapes(SceneObject place)
    {
        for (var side = 0; side < 4; side++)
        {
            var (length, depth) = Measure(side);
            foreach (var (from, to) in Panels(length, HasDoor(side)))
            {
                var middle = (from + to) / 2;
                var away = -depth / 2 + Thickness / 2;
                // The same quarter turns as in TurnTo.
                var (x, z) = side switch { 0 => (middle, away), 1 => (away, -middle), 2 => (-middle, -away), _ => (-away, middle) };
                var isAcross = side % 2 == 0;
                Block(place, x, z, isAcross ? to - from : Thickness, Height, isAcross ? Thickness : to - from);
            }
        }

        // The roof's shape: nobody below it is hit from above.
        place.Add(new BoxShape { Center = new(0, Height + 0.5f, 0), Size = new(Size.X, 1, Size.Y) });

        var room = place.AddChild("Interior");
        room.Layer = Layer.InteriorTrigger;
        room.Add(new BoxShape { Center = new(0, Height / 2, 0), Size = new(Size.X - Thickness, Height, Size.Y - Thickness), IsTrigger = true });
        room.Add(new InteriorTrigger { Id = Interior });
    }

    protected override void AddViews(SceneObject place)
    {
        base.AddViews(place);
        var roof = place.AddChild("Roof");
        roof.Add(new ModelView { Model = RoofModel });
        var depth = Size.Y / 2 + Eaves;
        roof.Add(new Roof
        {
            Foot = Height - Eaves * Slope,
            Extent = new(Size.X / 2 + 0.5f, depth * Slope, depth),
            Walls = [.. WallModels.Select(model => place.AddChild("Wall").Add(new ModelView { Model = model }))],
        });
    }

    protected override void Draw(MeshBuilder mesh)
    {
        // Floor boards.
        for (var board = 0; board < (int)(Size.Y / 0.45f); board++)
        {
            var depth = (Size.Y - 0.3f) / (int)(Size.Y / 0.45f);
            mesh.Color = Color.Hex(0xB58A5C).Shade(0.88f + 0.2f * MeshBuilder.Noise(31, (uint)board));
            mesh.Box(new(0, 0.015f, (board + 0.5f) * depth - (Size.Y - 0.3f) / 2), new(Size.X - 0.3f, 0.05f, depth - 0.02f), 0.01f);
        }
    }

    private void DrawWallShade(MeshBuilder mesh)
    {
        mesh.Kind = MeshKind.Shade;
        for (var side = 0; side < 4; side++)
        {
            var length = TurnTo(mesh, side);
            foreach (var (from, to) in Panels(length, HasDoor(side)))
                mesh.Box(new((from + to) / 2, Height / 2, 0), new(to - from, Height, Thickness - 0.04f), 0);
        }
    }

    /// <summary>The solid parts of a wall, from left to right.</summary>
    private static IEnumerable<(float From, float To)> Panels(float length, bool hasDoor) =>
        hasDoor ? [(-length / 2, -DoorWidth / 2), (DoorWidth / 2, length / 2)] : [(-length / 2, length / 2)];

    protected static void Beam(MeshBuilder mesh, Vector2 center, Vector2 size)
    {
        mesh.Color = Timber;
        mesh.Box(new(center, 0), new(size.X, size.Y, Thickness + 0.09f), 0.02f);
    }

    /// <summary>
    /// Sets the transform so that a wall that is drawn along x ends up on this side, and returns the length of that wall.
    /// </summary>
    private float TurnTo(MeshBuilder mesh, int side)
    {
        var (length, depth) = Measure(side);
        mesh.Transform = Matrix4x4.CreateTranslation(0, 0, -depth / 2 + Thickness / 2) * Matrix4x4.CreateRotationY(side * MathF.PI / 2);
        return length;
    }

    private bool HasDoor(int side) => Doors.HasFlag((Sides)(1 << side));

    private (float Length, float Depth) Measure(int side) => side % 2 == 0 ? (Size.X, Size.Y) : (Size.Y, Size.X);

    private void DrawRoof(MeshBuilder mesh)
    {
        var height = Size.Y / 2 * Slope;
        mesh.Color = Paint.Tiles;
        mesh.Roof(new(0, Height - Eaves * Slope, 0), new(Size.X + 1.0f, Size.Y + Eaves * 2), height + Eaves * Slope);

        mesh.Color = Paint.Plaster;
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var outwards = new Vector3(side, 0, 0);
            var edge = outwards * (Size.X / 2 - 0.05f);
            int Corner(Vector3 corner) => mesh.Vertex(edge + corner, outwards);
            mesh.Triangle(Corner(new(0, Height, -Size.Y / 2)), Corner(new(0, Height, Size.Y / 2)), Corner(new(0, Height + height, 0)));
        }

        DrawChimney(mesh, new(Size.X * 0.27f, Height + height * 0.9f, Size.Y * 0.16f));
    }

    /// <summary>Draws what casts the roof's shadow: a prism just below the tiles, so that they don't shade each other.</summary>
    private void DrawRoofShade(MeshBuilder mesh)
    {
        const float below = 0.12f;
        mesh.Kind = MeshKind.Shade;
        var half = new Vector2(Size.X + 1, Size.Y + Eaves * 2) / 2;
        var low = Height - Eaves * Slope - below;
        var top = Height + Size.Y / 2 * Slope - below;
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var foot = new Vector3(half.X, low, half.Y * side);
            var ridge = new Vector3(half.X, top, 0);
            // Drawn from both sides, because the prism is open at its ends and the sun shines in there.
            mesh.Quad(foot, ridge, ridge with { X = -half.X }, foot with { X = -half.X });
            mesh.Quad(foot with { X = -half.X }, ridge with { X = -half.X }, ridge, foot);
        }

        DrawChimney(mesh, new(Size.X * 0.27f, Height + Size.Y / 2 * Slope * 0.9f, Size.Y * 0.16f));
    }

    /// <summary>Draws one wall. Its outside faces -z before it is turned.</summary>
    private void DrawWall(MeshBuilder mesh, int side)
    {
        var length = TurnTo(mesh, side);
        var hasDoor = HasDoor(side);
        mesh.Fade = new(0, 1.5f, 0.80f);
        foreach (var (from, to) in Panels(length, hasDoor))
        {
            // Long walls have a window about every three metres, and posts between them.
            var count = Math.Max(1, (int)((to - from) / 2.6f));
            for (var i = 0; i < count; i++)
            {
                var (left, right) = (from + (to - from) * i / count, from + (to - from) * (i + 1) / count);
                DrawPanel(mesh, left, right);
                if (i > 0)
                    Beam(mesh, new(left, Height / 2), new(0.16f, Height));
            }

            // The top of what remains when the wall is cut away to keep a character in sight.
            mesh.Color = Timber;
            mesh.Box(new((from + to) / 2, KeptInSight.Foot - 0.02f, 0), new(to - from, 0.02f, Thickness - 0.02f), 0);
        }

        if (hasDoor)
        {
            DrawPlaster(mesh, -DoorWidth / 2, DoorWidth / 2, DoorHeight, Height);
            Beam(mesh, new(-DoorWidth / 2, DoorHeight / 2), new(0.16f, DoorHeight));
            Beam(mesh, new(DoorWidth / 2, DoorHeight / 2), new(0.16f, DoorHeight));
            Beam(mesh, new(0, DoorHeight + 0.06f), new(DoorWidth + 0.3f, 0.18f));
            mesh.Color = Stone;
            mesh.Box(new(0, 0.02f, -0.35f), new(DoorWidth + 0.2f, 0.06f, 0.6f), 0.02f);
        }

        Beam(mesh, new(-length / 2 + 0.08f, Height / 2), new(0.22f, Height));
        Beam(mesh, new(length / 2 - 0.08f, Height / 2), new(0.22f, Height));
        Beam(mesh, new(0, Height - 0.09f), new(length, 0.2f));
        mesh.Fade = Fade.None;
    }

    protected virtual void DrawChimney(MeshBuilder mesh, Vector3 place)
    {
        mesh.Color = Color.Hex(0xA4664F);
        mesh.Box(place, new(0.75f, 1.7f, 0.75f), 0.04f);
        mesh.Color = Stone;
        mesh.Box(place + new Vector3(0, 0.88f, 0), new(0.92f, 0.18f, 0.92f), 0.05f);
    }

    /// <summary>Draws a piece of wall on a stone base, with a window if there is room for one.</summary>
    protected virtual void DrawPanel(MeshBuilder mesh, float from, float to)
    {
        const float width = 0.95f, sill = 0.85f, lintel = 1.75f;
        var center = (from + to) / 2;
        var middle = (sill + lintel) / 2;
        mesh.Color = Stone;
        mesh.Box(new(center, 0.19f, -0.03f), new(to - from, 0.38f, Thickness + 0.10f), 0.03f);
        if (to - from < 1.9f)
        {
            DrawPlaster(mesh, from, to, 0.38f, Height);
            return;
        }

        DrawPlaster(mesh, from, center - width / 2, 0.38f, Height);
        DrawPlaster(mesh, center + width / 2, to, 0.38f, Height);
        DrawPlaster(mesh, center - width / 2, center + width / 2, 0.38f, sill);
        DrawPlaster(mesh, center - width / 2, center + width / 2, lintel, Height);

        mesh.Color = Color.Hex(0xFFE3A3);
        mesh.Surface = new(Glow: 40, Gloss: 255);
        mesh.Box(new(center, middle, 0.02f), new(width, lintel - sill, 0.04f), 0);
        mesh.Surface = default;
        Beam(mesh, new(center, middle), new(0.07f, lintel - sill));
        Beam(mesh, new(center, lintel + 0.02f), new(width + 0.2f, 0.12f));
        mesh.Color = Paint.Tiles.Shade(0.9f);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            mesh.Box(new(center + side * (width / 2 + 0.19f), middle, -Thickness / 2 - 0.03f), new(0.34f, lintel - sill + 0.08f, 0.07f), 0.02f);

        // A box of flowers under each window.
        mesh.Color = Timber;
        mesh.Box(new(center, sill - 0.08f, -Thickness / 2 - 0.16f), new(width + 0.1f, 0.20f, 0.28f), 0.03f);
        for (var flower = 0u; flower < 5; flower++)
        {
            mesh.Color = flower % 2 == 0 ? Color.Hex(0xE8604C) : Color.Hex(0x6FA844);
            mesh.Blob(new(center - 0.4f + flower * 0.2f, sill + 0.06f, -Thickness / 2 - 0.17f), new(0.14f, 0.12f, 0.14f), 0.1f, 0.3f, 0, flower);
        }
    }

    protected void DrawPlaster(MeshBuilder mesh, float from, float to, float low, float high)
    {
        mesh.Color = Paint.Plaster;
        mesh.Box(new((from + to) / 2, (low + high) / 2, 0), new(to - from, high - low, Thickness), 0);
    }
}
