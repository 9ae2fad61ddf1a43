using Borvane.Game.Character;
using Borvane.Game.Core;

namespace Borvane.Client.Match.Overlays;

/// <summary>Draws the outlines of all shapes that shots can hit around the followed character.</summary>
public sealed class ShapeOutlines : Component
{
    private const float Reach = 12;

    private static readonly Color Scenery = Color.Hex(0x6FD3FF).WithOpacity(0.9f);
    private static readonly Color Body = Color.Hex(0xFF5D4D);

    private readonly List<Shape> shapes = [];
    private readonly List<LineView> lines = [];
    private PlayerManager players = null!;

    protected override void Started() => players = ServiceLocator.Resolve<PlayerManager>();

    protected override void LateUpdate()
    {
        shapes.Clear();
        if (players.TrackedEntity.Value is { IsValid: true } player)
            World.Shapes.Overlap(player.Position, Reach, ~0, shapes);

        while (lines.Count < shapes.Count)
            lines.Add(Object.Add(new LineView { StartWidth = 0.04f, EndWidth = 0.04f }));

        for (var i = 0; i < lines.Count; i++)
        {
            var line = lines[i];
            line.IsEnabled = i < shapes.Count;
            line.Points.Clear();
            if (!line.IsEnabled)
                continue;

            shapes[i].Outline(line.Points);
            line.StartColor = line.EndColor = shapes[i].Layer == Layer.Environment ? Scenery : Body;
        }
    }
}
