namespace Borvane.Desktop.Drawing;

/// <summary>The view frustum of a camera, to skip models outside of it.</summary>
internal readonly struct Frustum
{
    private readonly Plane left, right, bottom, top, near, far;

    public Frustum(in Matrix4x4 m)
    {
        left = Side(m.M14 + m.M11, m.M24 + m.M21, m.M34 + m.M31, m.M44 + m.M41);
        right = Side(m.M14 - m.M11, m.M24 - m.M21, m.M34 - m.M31, m.M44 - m.M41);
        bottom = Side(m.M14 + m.M12, m.M24 + m.M22, m.M34 + m.M32, m.M44 + m.M42);
        top = Side(m.M14 - m.M12, m.M24 - m.M22, m.M34 - m.M32, m.M44 - m.M42);
        near = Side(m.M13, m.M23, m.M33, m.M43);
        far = Side(m.M14 - m.M13, m.M24 - m.M23, m.M34 - m.M33, m.M44 - m.M43);
    }

    public bool Shows(Vector3 center, float radius) =>
        Plane.DotCoordinate(left, center) > -radius && Plane.DotCoordinate(right, center) > -radius
        && Plane.DotCoordinate(bottom, center) > -radius && Plane.DotCoordinate(top, center) > -radius
        && Plane.DotCoordinate(near, center) > -radius && Plane.DotCoordinate(far, center) > -radius;

    private static Plane Side(float x, float y, float z, float d) => Plane.Normalize(new Plane(x, y, z, d));
}
