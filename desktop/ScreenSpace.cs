using Raylib_cs;

namespace Borvane.Desktop;

/// <summary>
/// The one place where the world's left-handed space becomes the screen's. Matrices keep the world's order up to here;
/// graphics cards want depth from -1 to 1, and see the outside of every triangle turn the other way.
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

    /// <summary>Leaves out what shows its back, until <see cref="EndFaces"/>.</summary>
    public static void BeginFaces() => Rlgl.SetCullFace(Front);

    public static void EndFaces() => Rlgl.SetCullFace(Back);
}
