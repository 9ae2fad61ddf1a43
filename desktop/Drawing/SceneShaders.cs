using Borvane.Desktop.Graphics;
using Borvane.Engine;

namespace Borvane.Desktop.Drawing;

/// <summary>
/// The shaders for the models of a scene, for one quality. Direct ones write the final colours, as no post-processing follows.
/// </summary>
internal sealed class SceneShaders(int quality, bool isDirect, Sights? sights = null) : IDisposable
{
    private static readonly MeshKind[] Kinds = [MeshKind.Solid, MeshKind.Skinned, MeshKind.Ground, MeshKind.Water];

    private readonly ShaderProgram[] colors = [.. Kinds.Select(kind => new ShaderProgram("scene.vertex", "scene.fragment", Defines(kind, quality, isDirect)))];

    private readonly ShaderProgram[] depths = quality == 0 ? [] :
        [.. Kinds.Select(kind => new ShaderProgram("scene.vertex", "depth.fragment", ["DEPTH", .. Defines(kind, quality, isDirect)]))];

    /// <summary>Draws all models of a list in colour, lit by daylight.</summary>
    public void DrawColors(DrawList list, in EyeView eye, Daylight day, StormRing storm, float time, RenderTarget? shadows, uint noise)
    {
        for (var i = 0; i < Kinds.Length; i++)
        {
            var program = colors[i];
            program.Use();
            program.Set("viewProjection", eye.ToScreen);
            program.Set("wind", new Vector2(day.Wind, time));
            program.Set("eye", eye.Position);
            program.Set("sunDirection", day.SunDirection);
            program.Set("sunLight", day.Sun);
            program.Set("skyLight", day.Sky);
            program.Set("bounceLight", day.Bounce);
            program.Set("haze", new Vector4(day.Haze, day.HazeStart));
            program.Set("times", new Vector3(time, 1 / day.HazeLength, 1f / Math.Max(1, shadows?.Width ?? 1)));
            program.SetTexture("noiseMap", 1, noise);
            if (Kinds[i] == MeshKind.Solid)
                sights?.Set(program);

            if (isDirect)
                LightEffects.SetStorm(program, storm, time);

            if (shadows is not null)
            {
                program.Set("sunViewProjection", eye.SunToScreen);
                program.SetTexture("sunDepth", 2, shadows.Depth);
            }

            list.Draw(Kinds[i], program);
        }
    }

    public void DrawDepths(DrawList list, in EyeView eye, Daylight day, float time)
    {
        for (var i = 0; i < Kinds.Length; i++)
        {
            // Flat ground casts no shadows.
            if (Kinds[i] is MeshKind.Ground or MeshKind.Water)
                continue;

            depths[i].Use();
            depths[i].Set("viewProjection", eye.SunToScreen);
            depths[i].Set("wind", new Vector2(day.Wind, time));
            list.Draw(Kinds[i], depths[i]);
        }
    }

    public void Dispose()
    {
        foreach (var program in colors.Concat(depths))
            program.Dispose();
    }

    private static string[] Defines(MeshKind kind, int quality, bool isDirect)
    {
        var defines = new List<string> { $"QUALITY {quality}", $"SIGHTS {Sights.Most}" };
        if (isDirect)
            defines.Add("DIRECT");

        if (kind == MeshKind.Skinned)
            defines.Add("SKINNED");

        if (kind == MeshKind.Ground)
            defines.Add("GROUND");

        if (kind == MeshKind.Water)
            defines.Add("WATER");

        return [.. defines];
    }
}

/// <summary>The position of a camera, with the matrices to the screen and to the shadow map.</summary>
internal readonly record struct EyeView(Vector3 Position, Matrix4x4 ToScreen, Matrix4x4 SunToScreen);
