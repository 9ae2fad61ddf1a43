using System.Diagnostics;
using Borvane.Desktop.Graphics;
using Borvane.Engine;
using Raylib_cs;

namespace Borvane.Desktop.Drawing;

/// <summary>
/// Renders pictures of models for the interface: once each, in the same light, with supersampling. Only a few in each frame, so
/// that a screen full of new ones doesn't stall the game.
/// </summary>
internal sealed class Portraits(GpuCache<MeshData, GpuMesh> meshes, Lazy<SceneShaders> shaders, Graphics.Screen screen, NoiseMap noise) : IDisposable
{
    private const float Away = 60;
    private const double SecondsInFrame = 0.006;

    private static readonly StormRing NoStorm = new();

    private static readonly Daylight Light = new()
    {
        HazeStart = Away * 2,
        SunDirection = Vector3.Normalize(new(-0.62f, 0.72f, -0.72f)),
        Sun = new(1.95f, 1.62f, 1.2f),
        Sky = new(0.50f, 0.58f, 0.76f),
        Bounce = new(0.40f, 0.33f, 0.26f),
        Wind = 0,
    };

    private readonly DrawList seen = new(meshes);
    private readonly ShaderProgram cut = new("screen.vertex", "portrait.fragment");
    private readonly GpuCache<ModelPicture, Portrait> taken = new(picture => new(picture));

    /// <summary>Renders the pictures that are needed and not there yet. Some may have to wait for the next frame.</summary>
    public void Take(ReadOnlySpan<ScreenItem> items)
    {
        var start = Stopwatch.GetTimestamp();
        foreach (ref readonly var item in items)
        {
            if (item.Picture is not ModelPicture picture || taken.Get(picture) is not { IsTaken: false } portrait)
                continue;

            // A new picture waits for the next frame, as the frame that opens a screen is slow already.
            if (portrait.IsExpected && Stopwatch.GetElapsedTime(start).TotalSeconds < SecondsInFrame)
                Take(picture, portrait);

            portrait.IsExpected = true;
        }
    }

    /// <summary>Returns null while the picture is not rendered yet.</summary>
    public uint? Find(ModelPicture picture) => taken.Get(picture) is { IsTaken: true } portrait ? portrait.Id : null;

    public void EndFrame() => taken.EndFrame();

    public void Dispose()
    {
        taken.Dispose();
        cut.Dispose();
        seen.Dispose();
    }

    private void Take(ModelPicture picture, Portrait portrait)
    {
        var lean = float.DegreesToRadians(picture.Pitch);
        var eye = picture.Middle + new Vector3(0, MathF.Sin(lean), -MathF.Cos(lean)) * Away;
        var toScreen = Matrix4x4.CreateLookAtLeftHanded(eye, picture.Middle, Vector3.UnitY)
            * Matrix4x4.CreatePerspectiveLeftHanded(picture.Height * picture.Proportion * 0.9f, picture.Height * 0.9f, Away * 0.9f, Away * 1.1f);
        seen.Gather(picture.Figures, new Frustum(toScreen), ~0, true, false);

        using var large = new RenderTarget(portrait.Width * 2, portrait.Height * 2, PixelFormat.UncompressedR8G8B8A8, true);
        large.Begin();
        Rlgl.ClearColor(0, 0, 0, 0);
        Rlgl.ClearScreenBuffers();
        Renderer.BeginSolids();
        shaders.Value.DrawColors(seen, new EyeView(eye, ScreenSpace.From(toScreen), default), Light, NoStorm, 0, null, noise.Texture);
        Renderer.EndSolids();

        portrait.Begin();
        cut.Use();
        cut.SetTexture("source", 0, large.Color);
        cut.Set("texel", Vector2.One / large.Size);
        cut.Set("rim", portrait.Height / 64f);
        screen.Cover();
        portrait.End();
    }

    private sealed class Portrait(ModelPicture picture) : IDisposable
    {
        private readonly RenderTarget target = new((int)(picture.Pixels * picture.Proportion), picture.Pixels, PixelFormat.UncompressedR8G8B8A8, false);

        public bool IsExpected { get; set; }

        public bool IsTaken { get; private set; }

        public uint Id => target.Color;

        public int Width => target.Width;

        public int Height => target.Height;

        public void Begin() => target.Begin();

        public void End()
        {
            target.MakeSmallerCopies();
            IsTaken = true;
        }

        public void Dispose() => target.Dispose();
    }
}
