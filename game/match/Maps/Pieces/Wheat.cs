using Borvane.Game.Core;

namespace Borvane.Game.Match.Maps;

/// <summary>Three by three metres of ripe wheat, high enough to hide in.</summary>
public sealed class Wheat : MapPiece
{
    private const float Size = 3;

    internal override void AddGround(GroundBuilder ground) =>
        ground.Square(GroundKind.Earth, At, new(Size + 0.3f), Yaw);

    protected override void AddShapes(SceneObject place)
    {
        place.Layer = Layer.Bush;
        place.Add(new BoxShape { Center = new(0, 0.7f, 0), Size = new(Size, 1.4f, Size), IsTrigger = true });
    }

    protected override void Draw(MeshBuilder mesh)
    {
        const int rows = 9;
        mesh.Fade = new(0, 1.2f, 0.55f);
        for (var i = 0u; i < rows * rows; i++)
        {
            var jitter = new Vector3(MeshBuilder.Noise(91, i) - 0.5f, 0, MeshBuilder.Noise(92, i) - 0.5f) * 0.22f;
            var foot = new Vector3(i % rows - (rows - 1) / 2f, 0, i / rows - (rows - 1) / 2f) * (Size / rows) + jitter;
            var height = 1.0f + 0.3f * MeshBuilder.Noise(93, i);
            mesh.Color = Color.Lerp(Color.Hex(0xD9A93F), Color.Hex(0xF0CE6A), MeshBuilder.Noise(94, i));
            mesh.Surface = new(Sway: 40);
            mesh.Turned(foot, [new(0.05f, 0), new(0.19f, height * 0.72f), new(0.10f, height), new(0, height + 0.12f)], 5);
        }
    }
}
