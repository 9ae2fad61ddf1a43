using Borvane.Game.Core;

namespace Borvane.Game.Match.Maps;

/// <summary>A bush, high and wide enough to hide in. It stops neither movement nor shots.</summary>
public sealed class Bush : MapPiece
{
    protected override void AddShapes(SceneObject place)
    {
        place.Layer = Layer.Bush;
        place.Add(new SphereShape { Center = new(0, 0.6f, 0), Radius = 1.0f, IsTrigger = true });
    }

    protected override void Draw(MeshBuilder mesh)
    {
        var look = (uint)Variant;
        mesh.Surface = new(Sway: 255);
        mesh.Fade = new(-0.2f, 1.4f, 0.55f);
        var berry = look % 3 == 0 ? Color.Hex(0xE8574F) : Color.Hex(0xFFE9C2);
        for (var i = 0u; i < 7; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 6 + MeshBuilder.Noise(look, i));
            var reach = i == 0 ? 0 : 0.74f;
            mesh.Color = Color.Lerp(Color.Hex(0x4A8F46), Color.Hex(0x76AE4B), MeshBuilder.Noise(look, i + 20));
            var center = new Vector3(cos * reach, i == 0 ? 0.95f : 0.55f, sin * reach);
            Foliage.Clump(mesh, center, new Vector3(0.70f, 0.66f, 0.70f), look * 9 + i);
            mesh.Color = berry;
            mesh.Blob(center + new Vector3(cos * 0.3f, 0.56f, sin * 0.3f), new(0.07f), 0, 0, 0);
        }
    }
}
