using System.Runtime.InteropServices;

namespace Borvane.Engine;

public enum TextAlign
{
    Left,
    Center,
    Right,
}

/// <summary>One line over the picture. The place is in pixels of a screen 720 high, from the lower left corner.</summary>
public readonly record struct ScreenLine(string Text, Vector2 Place, float Size, Color Color, TextAlign Align);

/// <summary>Text over the picture that lasts one frame: write it again in the next.</summary>
public sealed class ScreenText(World world)
{
    private readonly List<ScreenLine> lines = [];
    private int frame = -1;

    public ReadOnlySpan<ScreenLine> Lines => frame == world.Clock.FrameCount ? CollectionsMarshal.AsSpan(lines) : default;

    public void Write(string text, Vector2 place, float size = 20, Color? color = null, TextAlign align = TextAlign.Left)
    {
        if (frame != world.Clock.FrameCount)
            lines.Clear();

        frame = world.Clock.FrameCount;
        lines.Add(new(text, place, size, color ?? Color.White, align));
    }
}
