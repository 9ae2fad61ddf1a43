using Raylib_cs;

namespace Borvane.Desktop.Graphics;

/// <summary>Runs shaders on the whole picture, and selects the window as the target.</summary>
internal sealed class Screen : IDisposable
{
    private readonly uint array = Rlgl.LoadVertexArray();

    /// <summary>Runs the current shader for every pixel of the current target.</summary>
    public void Cover()
    {
        Rlgl.DisableDepthTest();
        Rlgl.DisableColorBlend();
        Rlgl.EnableVertexArray(array);
        Rlgl.DrawVertexArray(0, 3);
        Rlgl.DisableVertexArray();
        Rlgl.EnableColorBlend();
    }

    public static void BeginWindow(Vector2 size)
    {
        Rlgl.DisableFramebuffer();
        Rlgl.Viewport(0, 0, (int)size.X, (int)size.Y);
    }

    public void Dispose() => Rlgl.UnloadVertexArray(array);
}
