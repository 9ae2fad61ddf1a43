using System.Runtime.InteropServices;

namespace Borvane.Engine;

/// <summary>
/// Draws boxes, text and pictures over the game, each on top of those before it, and sets how far the game is sharp. All of it
/// lasts for one frame: call it again in the next.
/// </summary>
public sealed class ScreenText(World world)
{
    /// <summary>The smallest screen that layouts are made for, in pixels of <see cref="Size"/>.</summary>
    private static readonly Vector2 Least = new(900, 720);

    private readonly List<ScreenItem> items = [];
    private readonly Stack<(Vector2 Low, Vector2 High)> clips = [];
    private readonly Stack<ScreenGroup> groups = [];
    private ScreenGroup group = ScreenGroup.None;
    private int frame = -1;
    private float sharpTo;

    /// <summary>In the order in which they draw, one over the other.</summary>
    public ReadOnlySpan<ScreenItem> Items => frame == world.Clock.FrameCount ? CollectionsMarshal.AsSpan(items) : default;

    /// <summary>Metres from the camera to where the game below begins to blur.</summary>
    public float SharpTo => frame == world.Clock.FrameCount ? sharpTo : float.MaxValue;

    /// <summary>How many pixels of the window one pixel of <see cref="Size"/> takes.</summary>
    public float Scale => MathF.Min(world.View.ScreenSize.X / Least.X, world.View.ScreenSize.Y / Least.Y);

    /// <summary>
    /// The size of the screen in the pixels that all places and sizes are given in. It is 720 high and as wide as the window
    /// allows, or in a narrow window 900 wide and higher.
    /// </summary>
    public Vector2 Size => world.View.ScreenSize / Scale;

    /// <summary>The position of the pointer, in pixels of <see cref="Size"/>.</summary>
    public Vector2 Pointer => world.Input.Pointer.Position / Scale;

    /// <summary>The time in seconds, for animations.</summary>
    public double Time => world.Clock.Time;

    /// <summary>Returns the width of a line of text.</summary>
    public float Measure(ReadOnlySpan<char> text, float size, TextFace face = TextFace.BySize) => world.View.Fonts.Measure(text, size, face);

    public void Write(string text, Vector2 place, float size = 20, Color? color = null, TextAlign align = TextAlign.Left) =>
        Add(new(ScreenItemKind.Text, place, new(size)) { Text = text, Color = color ?? Color.White, Align = align, RimWidth = 1.6f });

    /// <param name="lowColor">The colour at the bottom of the box, if it is another one than at the top.</param>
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

    /// <summary>Adds an item that has no method of its own: arcs, soft edges, grey pictures.</summary>
    public void Add(in ScreenItem item)
    {
        Begin();
        items.Add(groups.Count == 0 ? item : group.Apply(item));
    }

    /// <summary>
    /// Applies an opacity, a scale, a rotation and a shift to everything that is drawn until <see cref="EndGroup"/>. Nested
    /// groups are combined. Clips that began before the group stay where they are.
    /// </summary>
    /// <param name="about">The point about which the group is scaled and rotated.</param>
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

    /// <summary>
    /// Shows everything until <see cref="EndClip"/> only within a rectangle, and within the clips that it is nested in.
    /// </summary>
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

    /// <summary>
    /// Blurs everything that is farther away than some metres, so that nearer things and the items on the screen stand out.
    /// </summary>
    public void Blur(float beyond = 0)
    {
        Begin();
        sharpTo = MathF.Min(sharpTo, beyond);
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
