using System.Runtime.InteropServices;
using Borvane.Desktop.Graphics;
using Borvane.Engine;
using Raylib_cs;
using Color = Borvane.Engine.Color;

namespace Borvane.Desktop.Drawing;

/// <summary>Lines, sparks and marks on the ground: collected each frame, and drawn in one call after all solid models.</summary>
internal sealed class EffectBatch(bool isDirect) : IDisposable
{
    private const float AboveGround = 0.035f;

    private readonly QuadBatch quads = new("effect.fragment", isDirect ? "DIRECT" : "LIT");

    public void Draw(ViewList view, Camera camera, in EyeView eye)
    {
        AddFeet(view, camera);
        foreach (var mark in view.Marks)
        {
            if (!camera.Sees(mark.Object.Layer))
                continue;

            if (mark.Reaches.Count > 0)
                AddSlices(mark);
            else
                Add(mark);
        }

        foreach (var line in view.Lines)
        {
            if (camera.Sees(line.Object.Layer))
                Add(line, eye.Position);
        }

        foreach (ref readonly var spark in view.Sparks.All)
        {
            if (spark.Age < spark.Seconds)
                Add(spark, eye.Position);
        }

        if (!quads.IsEmpty)
            Draw(eye);
    }

    public void Dispose() => quads.Dispose();

    /// <summary>Adds a dark spot below each figure that shows where it stands, above all in qualities without shadows.</summary>
    private void AddFeet(ViewList view, Camera camera)
    {
        var dark = view.Quality == 0 ? 0.5f : 0.36f;
        foreach (var model in view.Models)
        {
            if (model is { CastsShadow: true, Opacity: > 0.5f, Model.Skeleton: not null } && camera.Sees(model.Object.Layer))
                AddMark(model.Position, Vector3.UnitZ, Color.Black.WithOpacity(dark), default, new(0.45f, 0, MathF.PI, -0.5f));
        }
    }

    private void Add(GroundMark mark) => AddMark(
        mark.Position, mark.Object.Forward, mark.Fill, mark.Edge, new(mark.Radius, mark.InnerRadius, mark.Angle * MathF.PI / 360, mark.EdgeWidth));

    private void AddSlices(GroundMark mark)
    {
        // Space for soft edges.
        const float room = 0.1f;
        var half = mark.Angle * MathF.PI / 360;
        var width = half * 2 / mark.Reaches.Count;
        var center = mark.Position with { Y = mark.Position.Y + AboveGround };
        var ahead = mark.Object.Forward.Flat().Unit();
        var side = new Vector3(ahead.Z, 0, -ahead.X);
        for (var i = 0; i < mark.Reaches.Count; i++)
        {
            var shape = new Vector4(mark.Reaches[i], mark.InnerRadius, half, mark.EdgeWidth);
            QuadCorner At(int border, float distance)
            {
                var (x, z) = MathF.SinCos(border * width - half);
                x = x * distance + (border == 0 ? -room : border == mark.Reaches.Count ? room : 0);
                z *= distance;
                var left = float.Lerp(1, mark.Fade, Math.Clamp(distance / mark.Radius, 0, 1));
                return new(center + side * x + ahead * z, new(x, z), Fainter(mark.Fill, left), Fainter(mark.Edge, left), shape);
            }

            var end = mark.Reaches[i] + room;
            if (end > mark.InnerRadius)
                quads.Add(At(i, mark.InnerRadius - room), At(i + 1, mark.InnerRadius - room), At(i + 1, end), At(i, end));
        }

        static Color Fainter(Color color, float part) => color.WithOpacity(color.A / 255f * part);
    }

    private void AddMark(Vector3 place, Vector3 forward, Color fill, Color edge, Vector4 shape)
    {
        var center = place with { Y = place.Y + AboveGround };
        var ahead = forward with { Y = 0 };
        ahead = ahead.LengthSquared() < 1e-6f ? Vector3.UnitZ : Vector3.Normalize(ahead);
        var side = new Vector3(ahead.Z, 0, -ahead.X);
        var reach = shape.X + MathF.Max(0.1f, -shape.W / 2);
        QuadCorner At(float x, float z) => new(center + side * x + ahead * z, new(x, z), fill, edge, shape);
        quads.Add(At(-reach, -reach), At(reach, -reach), At(reach, reach), At(-reach, reach));
    }

    private void Add(LineView line, Vector3 eye)
    {
        var points = CollectionsMarshal.AsSpan(line.Points);
        var pieces = line.IsClosed ? points.Length : points.Length - 1;
        var glow = line.IsGlowing ? 1 : 0;
        for (var i = 0; i < pieces; i++)
        {
            var (from, to) = (points[i], points[(i + 1) % points.Length]);
            if (line.IsLocal)
                (from, to) = (line.Object.ToWorld(from), line.Object.ToWorld(to));

            var (start, end) = (i / (float)pieces, (i + 1) / (float)pieces);
            AddBand(from, to, eye, float.Lerp(line.StartWidth, line.EndWidth, start), float.Lerp(line.StartWidth, line.EndWidth, end),
                Color.Lerp(line.StartColor, line.EndColor, start), Color.Lerp(line.StartColor, line.EndColor, end), line.IsGlowing ? 0.9f : 0.25f, glow,
                !line.IsClosed && i == 0, !line.IsClosed && i == pieces - 1);
        }
    }

    private void Add(in Spark spark, Vector3 eye)
    {
        var part = spark.Age / spark.Seconds;
        var color = Color.Lerp(spark.Look.Color, spark.Look.EndColor, part);
        var size = spark.Size * float.Lerp(1, spark.Look.Growth, part);
        // A trail is never longer than the distance that the spark has travelled.
        var trail = spark.Velocity * MathF.Min(spark.Look.Trail, spark.Age);
        AddBand(spark.Position - trail, spark.Position, eye, size, size, color, color, 0.9f, spark.Look.IsGlowing ? 1 : 0);
    }

    /// <summary>Adds a band with round ends that faces the camera.</summary>
    private void AddBand(Vector3 from, Vector3 to, Vector3 eye, float startWidth, float endWidth, Color start, Color end, float softness, float glow,
        bool startsRound = true, bool endsRound = true)
    {
        var along = to - from;
        var view = Vector3.Normalize(eye - from);
        var length = along.Length();
        var way = length > 1e-4f ? along / length : Vector3.Normalize(Vector3.Cross(view, MathF.Abs(view.Y) < 0.99f ? Vector3.UnitY : Vector3.UnitX));
        var side = Vector3.Cross(way, view);
        side = side.LengthSquared() < 1e-8f ? Vector3.UnitX : Vector3.Normalize(side);
        var startHalf = startWidth / 2;
        var endHalf = endWidth / 2;
        // The round ends reach beyond -1 and 1 by half the width.
        var cap = MathF.Max(startHalf, endHalf) / MathF.Max(length / 2, 1e-4f);
        var shape = new Vector4(-1, softness, glow, cap);
        var (low, high) = (startsRound ? -1 - cap : -1, endsRound ? 1 + cap : 1);
        from -= startsRound ? way * startHalf : Vector3.Zero;
        to += endsRound ? way * endHalf : Vector3.Zero;
        quads.Add(
            new(from - side * startHalf, new(low, -1), start, default, shape),
            new(from + side * startHalf, new(low, 1), start, default, shape),
            new(to + side * endHalf, new(high, 1), end, default, shape),
            new(to - side * endHalf, new(high, -1), end, default, shape));
    }

    private void Draw(in EyeView eye)
    {
        // Keeps the alpha channel of the picture, which stores where outlines are drawn.
        const int zero = 0, one = 1, oneMinusAlpha = 0x0303, add = 0x8006;
        Rlgl.EnableColorBlend();
        Rlgl.SetBlendFactorsSeparate(one, oneMinusAlpha, zero, one, add, add);
        Rlgl.SetBlendMode(BlendMode.CustomSeparate);
        Rlgl.DisableDepthMask();
        quads.Program.Use();
        quads.Draw(eye.ToScreen);
        Rlgl.EnableBackfaceCulling();
        Rlgl.EnableDepthMask();
        Rlgl.SetBlendMode(BlendMode.Alpha);
    }
}
