namespace Borvane.Engine;

/// <summary>
/// Something on the screen. The widgets on the objects below it stand in it, over each other, each held at its anchor; rows,
/// columns and others place them differently. Objects without a widget between them change nothing.
/// </summary>
public abstract partial class Widget : Component
{
    private readonly List<Widget> inside = [];

    public Length Width { get; set; }

    public Length Height { get; set; }

    /// <summary>Where it is held in the room that it gets: see <see cref="At"/>.</summary>
    public Vector2 Anchor { get; set; } = At.Middle;

    /// <summary>Its own point that is held there; the same one if it isn't set.</summary>
    public Vector2? Pivot { get; set; }

    /// <summary>How far from there, in pixels; y goes up.</summary>
    public Vector2 Offset { get; set; }

    /// <summary>Kept free around what stands in it.</summary>
    public Edges Padding { get; set; }

    /// <summary>What is drawn behind and over what stands in it.</summary>
    public Skin? Skin { get; set; }

    /// <summary>Whether the pointer stops here or goes on to what lies below.</summary>
    public bool CatchesPointer { get; set; }

    /// <summary>For motion: how far it is moved away from its place. It and the next three change no layout.</summary>
    public Vector2 Shift { get; set; }

    public float Scale { get; set; } = 1;

    /// <summary>Degrees against the clock.</summary>
    public float Turn { get; set; }

    public float Opacity { get; set; } = 1;

    /// <summary>Where it stands since the last frame was laid out, before motion.</summary>
    public Area Area { get; private set; }

    /// <summary>The widgets that stood directly in it when the last frame was laid out.</summary>
    public IReadOnlyList<Widget> Inside => inside;

    /// <summary>The widget in which it stood then.</summary>
    public Widget? Outside { get; private set; }

    /// <summary>Adds an object with a widget below this one's.</summary>
    public T Add<T>(T widget, string? name = null)
        where T : Widget => Object.AddChild(name ?? typeof(T).Name).Add(widget);

    /// <summary>What it shows itself, over its skin.</summary>
    protected virtual void Draw(ScreenText screen)
    {
    }

    protected virtual void DrawInside(ScreenText screen)
    {
        foreach (var widget in inside)
            widget.DrawAll(screen);
    }

    internal void DrawAll(ScreenText screen)
    {
        var opacity = Opacity * groupOpacity;
        if (opacity <= 0 || Scale == 0)
            return;

        var shift = Skin is null ? Shift : Shift + Skin.Move(this);
        var isMoved = opacity != 1 || Scale != 1 || Turn != 0 || shift != Vector2.Zero;
        if (isMoved)
            screen.Group(Area.Middle, opacity, Scale, Turn, shift);

        if (IsEnabled)
        {
            Skin?.Draw(this, screen);
            Draw(screen);
        }

        DrawInside(screen);
        if (IsEnabled)
            Skin?.DrawOver(this, screen);

        if (isMoved)
            screen.EndGroup();
    }
}
