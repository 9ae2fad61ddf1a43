using Raylib_cs;

namespace Borvane.Desktop;

/// <summary>
/// Converts from the world's left-handed space to OpenGL's. All matrices before this use the world's conventions. OpenGL needs
/// depth from -1 to 1, and sees the front of every triangle with the opposite winding.
/// </summary>
internal static class ScreenSpace
{
    private const int Front = 0, Back = 1;

    public static Matrix4x4 From(Matrix4x4 viewProjection)
    {
        var depth = Matrix4x4.Identity;
        depth.M33 = 2;
        depth.M43 = -1;
        return viewProjection * depth;
    }

    /// <summary>Culls back faces until <see cref="EndFaces"/>.</summary>
    public static void BeginFaces() => Rlgl.SetCullFace(Front);

    public static void EndFaces() => Rlgl.SetCullFace(Back);
}
