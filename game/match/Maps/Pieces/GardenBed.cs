namespace Borvane.Game.Match.Maps;

/// <summary>Rows of cabbages and pumpkins, low enough to run over.</summary>
public sealed class GardenBed : MapPiece
{
    internal override void AddGround(GroundBuilder ground) =>
        ground.Square(GroundKind.Earth, At, new(4.2f, 2.8f), Yaw);

    protected override void Draw(MeshBuilder mesh)
    {
        for (var row = 0u; row < 3; row++)
        {
            var z = -0.8f + row * 0.8f;
            mesh.Color = Color.Hex(0x7A5636).Shade(0.95f + row * 0.05f);
            mesh.Box(new(0, 0.02f, z), new(3.8f, 0.1f, 0.5f), 0.045f);
            var isPumpkin = (row + Variant) % 3 == 2;
            for (var plant = 0u; plant < 6; plant++)
            {
                var at = new Vector3(-1.6f + plant * 0.64f, 0.14f, z + 0.08f * MeshBuilder.Noise(row, plant));
                mesh.Surface = new(Sway: 60);
                mesh.Color = Color.Hex(isPumpkin ? 0x5C8C3Cu : 0x8CBF6Au).Shade(0.9f + 0.2f * MeshBuilder.Noise(row + 9, plant));
                mesh.Blob(at, new(0.24f, 0.14f, 0.24f), 0.16f, 0.6f, 0, plant + row);
                mesh.Surface = default;
                mesh.Color = isPumpkin ? Color.Hex(0xE88A2C) : Color.Hex(0xB9DB94);
                mesh.Blob(at + new Vector3(0, 0.08f, 0), new(0.15f, 0.13f, 0.15f), 0.05f, 0.3f, 0, plant);
            }
        }
    }
}
