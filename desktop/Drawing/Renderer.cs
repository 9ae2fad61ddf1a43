using Borvane.Desktop.Graphics;
using Borvane.Engine;
using Raylib_cs;

namespace Borvane.Desktop.Drawing;

/// <summary>Draws the view list of a world.</summary>
internal sealed class Renderer : IDisposable
{
    private readonly GpuCache<MeshData, GpuMesh> meshes = new(data => new(data));
    private readonly Screen screen = new();
    private readonly NoiseMap noise = new();
    private readonly Blur blur;
    private readonly ShaderProgram copy = new("screen.vertex", "copy.fragment");
    private readonly ShaderProgram smooth = new("screen.vertex", "smooth.fragment");
    private readonly Canvas canvas = new();
    private readonly Portraits portraits;
    private readonly Sights sights = new();
    private readonly DrawList seen;
    private readonly DrawList shaded;
    private Picture? picture;
    private SceneShaders? shaders;
    private readonly Lazy<SceneShaders> plainShaders = new(() => new(0, isDirect: true));
    private EffectBatch? sparks;
    private LightEffects? effects;

    public Renderer()
    {
        seen = new(meshes, sights);
        shaded = new(meshes, sights);
        blur = new(screen);
        portraits = new(meshes, plainShaders, screen, noise);
    }

    public PictureCost Cost => picture?.Shadows is null
        ? new(seen.Draws, seen.Triangles, 0)
        : new(seen.Draws + shaded.Draws, seen.Triangles + shaded.Triangles, 0);

    public void Draw(ViewList view, Vector2 windowSize, double seconds)
    {
        Prepare(windowSize, view.Quality);
        view.RenderScale = picture!.Level.Scale;
        // Shaders use floats for the time, which lose precision when it grows.
        var time = (float)(seconds % 3600);
        var camera = view.MainCamera;
        if (camera is not null)
            DrawScene(view, camera, time);
        else
            Clear(picture!.Scene, new(24, 28, 40));

        var finished = camera is not null && picture!.Composed is { } composed ? composed : picture!.Scene;
        for (var i = 1; i < view.Cameras.Count && camera is { HidesOthers: false }; i++)
            DrawOver(finished, view, view.Cameras[i], time);

        portraits.Take(view.Screen.Items);
        meshes.EndFrame();
        Show(finished, view, windowSize);
        Labels.Draw(view, canvas, portraits);
        canvas.Draw(windowSize);
        portraits.EndFrame();
    }

    public void Dispose()
    {
        picture?.Dispose();
        DropShaders();
        if (plainShaders.IsValueCreated)
            plainShaders.Value.Dispose();

        seen.Dispose();
        shaded.Dispose();
        canvas.Dispose();
        portraits.Dispose();
        blur.Dispose();
        copy.Dispose();
        smooth.Dispose();
        noise.Dispose();
        screen.Dispose();
        meshes.Dispose();
    }

    private static void Clear(RenderTarget target, Engine.Color color)
    {
        target.Begin();
        Rlgl.ClearColor(color.R, color.G, color.B, 0);
        Rlgl.ClearScreenBuffers();
    }

    /// <summary>Copies the finished picture to the window, blurred where the screen asks for it.</summary>
    private void Show(RenderTarget finished, ViewList view, Vector2 windowSize)
    {
        var sharpTo = view.Screen.SharpTo;
        var soft = picture!.Soft;
        if (sharpTo < float.MaxValue)
        {
            blur.Draw(finished.Color, picture.SoftAcross, soft, reach: 1.2f);
            blur.Draw(soft.Color, picture.SoftAcross, soft, reach: 2.5f);
        }

        Screen.BeginWindow(windowSize);
        var last = view.Quality == 0 ? copy : smooth;
        last.Use();
        last.SetTexture("source", 0, finished.Color);
        last.SetTexture("softMap", 1, soft.Color);
        last.SetTexture("depthMap", 2, picture.Scene.Depth);
        last.Set("focus", view.MainCamera is { } camera && sharpTo < float.MaxValue ? new(sharpTo, camera.Near, camera.Far) : -Vector3.One);
        last.Set("texel", Vector2.One / finished.Size);
        screen.Cover();
    }

    private void Prepare(Vector2 windowSize, int quality)
    {
        if (picture is { } present && present.WindowSize == windowSize && present.Quality == quality)
            return;

        if (picture?.Quality != quality)
            DropShaders();

        picture?.Dispose();
        picture = null;
        var level = QualityLevel.Of(quality);
        shaders ??= new SceneShaders(quality, isDirect: !level.HasEffects, sights);
        sparks ??= new EffectBatch(isDirect: !level.HasEffects);
        if (level.HasEffects)
            effects ??= new LightEffects(screen, blur, level);

        picture = new Picture(windowSize, quality);
    }

    private void DropShaders()
    {
        shaders?.Dispose();
        sparks?.Dispose();
        effects?.Dispose();
        shaders = null;
        sparks = null;
        effects = null;
    }

    private void DrawScene(ViewList view, Camera camera, float time)
    {
        var level = picture!.Level;
        var day = view.Daylight;
        var viewProjection = camera.ViewProjection;
        var sun = SunEye.ViewProjection(camera, day.SunDirection, Math.Max(1, level.ShadowSize));
        var eye = new EyeView(camera.Position, ScreenSpace.From(viewProjection), ScreenSpace.From(sun));

        sights.Gather(view, camera);
        BeginSolids();
        if (picture.Shadows is { } shadows)
        {
            shaded.Gather(view.Models, new Frustum(sun), camera.LayerMask, false, true);
            Clear(shadows, Engine.Color.White);
            shaders!.DrawDepths(shaded, eye, day, time);
        }

        (Vector3, float)? blurred = level.HasDetails || view.Screen.SharpTo == float.MaxValue ? null : (camera.Position, view.Screen.SharpTo);
        seen.Gather(view.Models, new Frustum(viewProjection), camera.LayerMask, level.HasDetails, false, blurred);
        Clear(picture.Scene, new(150, 176, 200));
        shaders!.DrawColors(seen, eye, day, view.Storm, time, picture.Shadows, noise.Texture);
        ScreenSpace.EndFaces();
        sparks!.Draw(view, camera, eye);
        Rlgl.DisableVertexArray();
        Rlgl.EnableColorBlend();
        effects?.Draw(picture, eye, view, time, noise.Texture);
    }

    /// <summary>
    /// Draws a further camera over the finished picture, in even light: figures in menus, objects held up to the camera.
    /// </summary>
    private void DrawOver(RenderTarget target, ViewList view, Camera camera, float time)
    {
        var viewProjection = camera.ViewProjection;
        seen.Gather(view.Models, new Frustum(viewProjection), camera.LayerMask, false, false);
        target.Begin();
        BeginSolids();
        Rlgl.ColorMask(false, false, false, false);
        Rlgl.ClearScreenBuffers();
        Rlgl.ColorMask(true, true, true, true);
        var eye = new EyeView(camera.Position, ScreenSpace.From(viewProjection), default);
        plainShaders.Value.DrawColors(seen, eye, view.Daylight, view.Storm, time, null, noise.Texture);
        EndSolids();
    }

    public static void BeginSolids()
    {
        Rlgl.EnableDepthTest();
        Rlgl.EnableDepthMask();
        Rlgl.EnableBackfaceCulling();
        Rlgl.DisableColorBlend();
        ScreenSpace.BeginFaces();
    }

    public static void EndSolids()
    {
        ScreenSpace.EndFaces();
        Rlgl.DisableVertexArray();
        Rlgl.EnableColorBlend();
    }
}
