namespace Borvane.Engine;

/// <summary>The text that was copied. Without a window, other programs don't see it.</summary>
public class Clipboard
{
    public virtual string Text { get; set; } = "";
}

public sealed partial class World
{
    /// <summary>A window replaces it by the system's clipboard.</summary>
    public Clipboard Clipboard { get; set; } = new();
}
