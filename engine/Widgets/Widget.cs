namespace Borvane.Engine;

/// <summary>
/// An element of the user interface. It contains the widgets of the objects below its own, and places them over each other, each
/// at its anchor. Rows, columns and others place them differently. Objects without a widget in between make no difference.
/// </summary>
public abstract partial class Widget : Component
{
    private readonly List<Widget> inside = [];

    public Length Width { get; set; }

    public Length Height { get; set; }

    /// <summary>The point in the room it gets at which it is placed: see <see cref="At"/>.</summary>
    public Vector2 Anchor { get; set; } = At.Middle;

    /// <summary>The point of the widget itself that is placed there. By default the same as <see cref="Anchor"/>.</summary>
    public Vector2? Pivot { get; set; }

    /// <summary>Its distance from there in pixels; y goes up.</summary>
    public Vector2 Offset { get; set; }

    /// <summary>The room that is kept free around its content.</summary>
    public Edges Padding { get; set; }

    /// <summary>Draws its look, behind and over its content.</summary>
    public Skin? Skin { get; set; }

    /// <summary>Whether it catches the pointer, so that nothing below it does.</summary>
    public bool CatchesPointer { get; set; }

    /// <summary>
    /// For animations: how far it is moved away from its place. This and the next three properties don't affect the layout.
    /// </summary>
    public Vector2 Shift { get; set; }

    public float Scale { get; set; } = 1;

    /// <summary>Degrees, counterclockwise.</summary>
    public float Turn { get; set; }

    public float Opacity { get; set; } = 1;

    /// <summary>Its place in the last layout, without animations.</summary>
    public Area Area { get; private set; }

    /// <summary>The widgets directly in it, as of the last layout.</summary>
    public IReadOnlyList<Widget> Inside => inside;

    /// <summary>The widget that it is in, as of the last layout.</summary>
    public Widget? Outside { get; private set; }

    /// <summary>Adds an object with a widget below this one's.</summary>
    public T Add<T>(T widget, string? name = null)
        where T : Widget => Object.AddChild(name ?? typeof(T).Name).Add(widget);

    /// <summary>Draws its own content, over its skin.</summary>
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
