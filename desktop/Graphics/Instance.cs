using System.Runtime.InteropServices;
using Borvane.Engine;

namespace Borvane.Desktop.Graphics;

/// <summary>The data of one instance of a mesh: the first three columns of its world matrix, and its colours.</summary>
[StructLayout(LayoutKind.Sequential)]
internal readonly struct Instance(in Matrix4x4 world, ModelView view, float presence, bool hides)
{
    public readonly Vector4 X = new(world.M11, world.M21, world.M31, world.M41);
    public readonly Vector4 Y = new(world.M12, world.M22, world.M32, world.M42);
    public readonly Vector4 Z = new(world.M13, world.M23, world.M33, world.M43);
    public readonly Color Tint = view.Tint.WithOpacity(view.Opacity * presence);
    public readonly Color Overlay = view.Overlay;
    public readonly Color Traits = new(view.IsOutlined ? (byte)255 : (byte)0, hides ? (byte)255 : (byte)0, (byte)(255 * (1 - view.Lowered)), 0);
    private readonly uint spare = 0;
}
