namespace Borvane.Engine;

/// <summary>The safe zone as it is drawn: its glowing wall, and the storm outside. Off until a match switches it on.</summary>
public sealed class StormRing
{
    public bool IsVisible { get; set; }

    public Vector3 Center { get; set; }

    public float Radius { get; set; } = 50;

    public Color Wall { get; set; } = Color.Hex(0xFF7BE6);

    public Color Storm { get; set; } = Color.Hex(0x7A3BC8);
}
