using System.Reactive;

namespace Borvane.Engine;

/// <content>How a widget takes part in pointer input.</content>
public abstract partial class Widget
{
    private Subscribers<Unit>? tapped;

    /// <summary>Raised when the pointer was pressed and released on it. It needs <see cref="CatchesPointer"/>.</summary>
    public IObservable<Unit> PointerClicked => tapped ??= new();

    /// <summary>Whether the pointer is over it, and it is the topmost thing there.</summary>
    public bool IsHovered { get; internal set; }

    protected virtual void OnPressed(Vector2 place)
    {
    }

    /// <summary>Called when the pointer moves after it was pressed on this widget.</summary>
    protected virtual void OnDragged(Vector2 place)
    {
    }

    protected virtual void OnReleased(bool isClick)
    {
    }

    /// <summary>Whether dragging on it is meant for the widget itself, and doesn't scroll what it is in.</summary>
    internal virtual bool KeepsPull => false;

    /// <summary>
    /// Converts a point on the screen to where it would be without the animation of this widget and those around it.
    /// </summary>
    public Vector2 ToLayout(Vector2 place) => Unmove(Outside?.ToLayout(place) ?? place);

    internal Widget? Find(Vector2 place)
    {
        place = Unmove(place);
        for (var i = inside.Count - 1; i >= 0 && ShowsInsideAt(place); i--)
        {
            if (inside[i].Find(place) is { } found)
                return found;
        }

        return CatchesPointer && IsActiveAndEnabled && Area.Contains(place) ? this : null;
    }

    /// <summary>Whether its content is visible at a point.</summary>
    private protected virtual bool ShowsInsideAt(Vector2 place) => true;

    internal void Press(Vector2 place) => OnPressed(ToLayout(place));

    internal void Drag(Vector2 place) => OnDragged(ToLayout(place));

    internal void Release(bool isClick)
    {
        if (isClick)
            tapped?.Tell(Unit.Default);

        OnReleased(isClick);
    }

    private Vector2 Unmove(Vector2 place)
    {
        if (Shift != Vector2.Zero)
            place -= Shift;

        if (Turn == 0 && Scale is 1 or 0)
            return place;

        var about = Area.Middle;
        return about + Vector2.Transform(place - about, Matrix3x2.CreateRotation(-float.DegreesToRadians(Turn))) / Scale;
    }
}
