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
    private readonly Stack<ScreenGroup> groups = [];
    private ScreenGroup group = ScreenGroup.None;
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

    /// <summary>Seconds, for what moves by itself.</summary>
    public double Time => world.Clock.Time;

    /// <summary>How wide a line of text will be.</summary>
    public float Measure(ReadOnlySpan<char> text, float size, TextFace face = TextFace.BySize) => world.View.Fonts.Measure(text, size, face);

    public void Write(string text, Vector2 place, float size = 20, Color? color = null, TextAlign align = TextAlign.Left) =>
        Add(new(ScreenItemKind.Text, place, new(size)) { Text = text, Color = color ?? Color.White, Align = align, RimWidth = 1.6f });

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

    public void Show(ScreenPicture picture, Vector2 place, Vector2 size, float corner = 0, Color? tint = null, float turn = 0) =>
        Add(new(ScreenItemKind.Picture, place, size) { Picture = picture, Corner = corner, Color = tint ?? Color.White, Turn = turn });

    /// <summary>For all that has no call of its own: arcs, soft edges, grey pictures.</summary>
    public void Add(in ScreenItem item)
    {
        Begin();
        items.Add(groups.Count == 0 ? item : group.Apply(item));
    }

    /// <summary>
    /// Shows what follows fainter, larger or turned as one, until <see cref="EndGroup"/>. Groups within it add to it. What was
    /// clipped before stays so.
    /// </summary>
    /// <param name="about">The point that stays where it is.</param>
    public void Group(Vector2 about, float opacity = 1, float scale = 1, float turn = 0, Vector2 shift = default)
    {
        Begin();
        groups.Push(group);
        group = group.Within(about, opacity, scale, turn, shift);
    }

    public void EndGroup()
    {
        if (frame != world.Clock.FrameCount || groups.Count == 0)
            throw new InvalidOperationException("EndGroup was called without a Group before it in this frame.");

        group = groups.Pop();
    }

    /// <summary>Shows what follows only within a rectangle, and within those begun before, until <see cref="EndClip"/>.</summary>
    public void Clip(Vector2 place, Vector2 size)
    {
        Begin();
        var (low, high) = clips.Peek();
        var half = size / 2 * group.Scale;
        place = group.Apply(place);
        low = Vector2.Max(low, place - half);
        high = Vector2.Max(low, Vector2.Min(high, place + half));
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

    private void Begin()
    {
        if (frame == world.Clock.FrameCount)
            return;

        frame = world.Clock.FrameCount;
        items.Clear();
        clips.Clear();
        clips.Push((Vector2.Zero, Size));
        groups.Clear();
        group = ScreenGroup.None;
        sharpTo = float.MaxValue;
    }
}
