namespace Borvane.Engine;

/// <summary>What was copied. A world without a window keeps it to itself.</summary>
public class Clipboard
{
    public virtual string Text { get; set; } = "";
}

public sealed partial class World
{
    /// <summary>The window puts the system's in its place.</summary>
    public Clipboard Clipboard { get; set; } = new();
}
