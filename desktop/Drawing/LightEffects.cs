using Borvane.Desktop.Graphics;
using Borvane.Engine;

namespace Borvane.Desktop.Drawing;

/// <summary>The post-processing of a scene: ambient occlusion, glow, outlines, the storm and colour grading.</summary>
internal sealed class LightEffects : IDisposable
{
    private readonly Screen screen;
    private readonly ShaderProgram occlusion;
    private readonly Blur blur;
    private readonly ShaderProgram compose;

    public LightEffects(Screen screen, Blur blur, QualityLevel level)
    {
        this.screen = screen;
        this.blur = blur;
        occlusion = new("screen.vertex", "occlusion.fragment", $"SAMPLES {level.Probes}");
        compose = new("screen.vertex", "compose.fragment");
    }

    public void Draw(Picture picture, in EyeView eye, ViewList view, float time, uint noise)
    {
        Matrix4x4.Invert(eye.ToScreen, out var fromScreen);
        var scene = picture.Scene;

        picture.Occlusion!.Begin();
        occlusion.Use();
        occlusion.SetTexture("depthMap", 0, scene.Depth);
        occlusion.Set("viewProjection", eye.ToScreen);
        occlusion.Set("fromScreen", fromScreen);
        occlusion.Set("eye", eye.Position);
        screen.Cover();

        blur.Draw(scene.Color, picture.GlowAcross!, picture.Glow!, reach: 1, threshold: 1.1f);

        picture.Composed!.Begin();
        compose.Use();
        compose.SetTexture("source", 0, scene.Color);
        compose.SetTexture("depthMap", 1, scene.Depth);
        compose.SetTexture("occlusionMap", 2, picture.Occlusion.Color);
        compose.SetTexture("glowMap", 3, picture.Glow!.Color);
        compose.SetTexture("noiseMap", 4, noise);
        compose.Set("fromScreen", fromScreen);
        compose.Set("outlineWidth", MathF.Max(1.5f, scene.Size.Y / 360));
        compose.Set("eye", eye.Position);
        compose.Set("skyLow", view.Daylight.Haze);
        compose.Set("skyHigh", view.Daylight.Zenith);
        compose.Set("texel", Vector2.One / scene.Size);
        SetStorm(compose, view.Storm, time);
        screen.Cover();
    }

    public void Dispose()
    {
        occlusion.Dispose();
        compose.Dispose();
    }

    /// <summary>The storm is drawn in every quality, as it decides matches.</summary>
    public static void SetStorm(ShaderProgram program, StormRing storm, float time)
    {
        program.Set("stormRing", new Vector4(storm.Center.X, storm.Center.Z, storm.Radius, storm.IsVisible ? 1 : 0));
        program.Set("stormColor", Light(storm.Storm));
        program.Set("stormWall", Light(storm.Wall));
        program.Set("stormTime", time);
    }

    private static Vector3 Light(Color color)
    {
        var seen = color.ToVector().AsVector3();
        return seen * seen;
    }
}
