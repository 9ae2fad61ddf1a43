using System.Runtime.InteropServices;

namespace Borvane.Engine;

public enum TextAlign
{
    Left,
    Center,
    Right,
}

/// <summary>One line over the picture. The place is in pixels of <see cref="ScreenText.Size"/>, from the lower left corner.</summary>
public readonly record struct ScreenLine(string Text, Vector2 Place, float Size, Color Color, TextAlign Align);

/// <summary>
/// A box over the picture, by its middle, in the same pixels. Corners as round as it is high make a disc. It can be turned, in
/// degrees against the clock.
/// </summary>
public readonly record struct ScreenBox(Vector2 Place, Vector2 Size, float Corner, Color Color, Color Rim, float RimWidth, float Turn);

/// <summary>Text and boxes over the picture, and how far it is sharp, for one frame: ask for them again in the next.</summary>
public sealed class ScreenText(World world)
{
    /// <summary>The smallest screen for which places and sizes are made.</summary>
    private static readonly Vector2 Least = new(900, 720);

    private readonly List<ScreenLine> lines = [];
    private readonly List<ScreenBox> boxes = [];
    private int frame = -1;
    private float sharpTo;

    public ReadOnlySpan<ScreenLine> Lines => frame == world.Clock.FrameCount ? CollectionsMarshal.AsSpan(lines) : default;

    /// <summary>They lie below the lines.</summary>
    public ReadOnlySpan<ScreenBox> Boxes => frame == world.Clock.FrameCount ? CollectionsMarshal.AsSpan(boxes) : default;

    /// <summary>Metres from the camera to where the picture below begins to blur.</summary>
    public float SharpTo => frame == world.Clock.FrameCount ? sharpTo : float.MaxValue;

    /// <summary>The window's pixels for each one that places and sizes count.</summary>
    public float Scale => MathF.Min(world.View.ScreenSize.X / Least.X, world.View.ScreenSize.Y / Least.Y);

    /// <summary>What places count in: 720 high and as wide as the window makes it, or 900 wide and higher in a narrow one.</summary>
    public Vector2 Size => world.View.ScreenSize / Scale;

    /// <summary>Where the pointer is.</summary>
    public Vector2 Pointer => world.Input.Pointer.Position / Scale;

    public void Write(string text, Vector2 place, float size = 20, Color? color = null, TextAlign align = TextAlign.Left)
    {
        Begin();
        lines.Add(new(text, place, size, color ?? Color.White, align));
    }

    public void Box(Vector2 place, Vector2 size, float corner, Color color, Color rim = default, float rimWidth = 0, float turn = 0)
    {
        Begin();
        boxes.Add(new(place, size, corner, color, rim, rimWidth, turn));
    }

    /// <summary>Blurs what is farther away than some metres, so that whatever is nearer or written over it stands out.</summary>
    public void Blur(float beyond = 0)
    {
        Begin();
        sharpTo = beyond;
    }

    private void Begin()
    {
        if (frame == world.Clock.FrameCount)
            return;

        frame = world.Clock.FrameCount;
        lines.Clear();
        boxes.Clear();
        sharpTo = float.MaxValue;
    }
}
