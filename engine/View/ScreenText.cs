using System.Runtime.InteropServices;

namespace Borvane.Engine;

/// <summary>
/// Boxes, text and pictures over the picture, each over those before it, and how far it is sharp, for one frame: ask for them
/// again in the next.
/// </summary>
public sealed class ScreenText(World world)
{
    /// <summary>The smallest screen for which places and sizes are made.</summary>
    private static readonly Vector2 Least = new(900, 720);

    private readonly List<ScreenItem> items = [];
    private readonly Stack<(Vector2 Low, Vector2 High)> clips = [];
    private int frame = -1;
    private float sharpTo;

    /// <summary>In the order in which they draw, one over the other.</summary>
    public ReadOnlySpan<ScreenItem> Items => frame == world.Clock.FrameCount ? CollectionsMarshal.AsSpan(items) : default;

    /// <summary>Metres from the camera to where the picture below begins to blur.</summary>
    public float SharpTo => frame == world.Clock.FrameCount ? sharpTo : float.MaxValue;

    /// <summary>The window's pixels for each one that places and sizes count.</summary>
    public float Scale => MathF.Min(world.View.ScreenSize.X / Least.X, world.View.ScreenSize.Y / Least.Y);

    /// <summary>What places count in: 720 high and as wide as the window makes it, or 900 wide and higher in a narrow one.</summary>
    public Vector2 Size => world.View.ScreenSize / Scale;

    /// <summary>Where the pointer is.</summary>
    public Vector2 Pointer => world.Input.Pointer.Position / Scale;

    /// <summary>How wide a line of text will be.</summary>
    public float Measure(ReadOnlySpan<char> text, float size) => world.View.Fonts.Measure(text, size);

    public void Write(string text, Vector2 place, float size = 20, Color? color = null, TextAlign align = TextAlign.Left) =>
        Add(new(ScreenItemKind.Text, place, new(size)) { Text = text, Color = color ?? Color.White, Align = align });

    /// <param name="lowColor">Where the box's colour changes from top to bottom, the one at the bottom.</param>
    public void Box(Vector2 place, Vector2 size, float corner, Color color, Color rim = default, float rimWidth = 0, float turn = 0, Color? lowColor = null) =>
        Add(new(ScreenItemKind.Box, place, size)
        {
            Corner = corner,
            Color = color,
            LowColor = lowColor ?? color,
            Rim = rim,
            RimWidth = rimWidth,
            Turn = turn,
        });

    public void Show(Texture picture, Vector2 place, Vector2 size, float corner = 0, Color? tint = null, float turn = 0) =>
        Add(new(ScreenItemKind.Picture, place, size) { Picture = picture, Corner = corner, Color = tint ?? Color.White, Turn = turn });

    /// <summary>Shows what follows only within a rectangle, and within those begun before, until <see cref="EndClip"/>.</summary>
    public void Clip(Vector2 place, Vector2 size)
    {
        Begin();
        var (low, high) = clips.Peek();
        low = Vector2.Max(low, place - size / 2);
        high = Vector2.Max(low, Vector2.Min(high, place + size / 2));
        clips.Push((low, high));
        AddClip();
    }

    public void EndClip()
    {
        if (frame != world.Clock.FrameCount || clips.Count < 2)
            throw new InvalidOperationException("EndClip was called without a Clip before it in this frame.");

        clips.Pop();
        AddClip();
    }

    /// <summary>Blurs what is farther away than some metres, so that whatever is nearer or written over it stands out.</summary>
    public void Blur(float beyond = 0)
    {
        Begin();
        sharpTo = beyond;
    }

    private void AddClip()
    {
        var (low, high) = clips.Peek();
        items.Add(new(ScreenItemKind.Clip, (low + high) / 2, high - low));
    }

    private void Add(in ScreenItem item)
    {
        Begin();
        items.Add(item);
    }

    private void Begin()
    {
        if (frame == world.Clock.FrameCount)
            return;

        frame = world.Clock.FrameCount;
        items.Clear();
        clips.Clear();
        clips.Push((Vector2.Zero, Size));
        sharpTo = float.MaxValue;
    }
}
