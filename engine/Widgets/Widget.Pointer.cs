using System.Reactive;

namespace Borvane.Engine;

/// <content>What the pointer does on it.</content>
public abstract partial class Widget
{
    private Subscribers<Unit>? tapped;

    /// <summary>Pressed and let go here. It needs <see cref="CatchesPointer"/>.</summary>
    public IObservable<Unit> PointerClicked => tapped ??= new();

    /// <summary>Whether the pointer is over it, and it is the topmost thing there.</summary>
    public bool IsHovered { get; internal set; }

    protected virtual void OnPressed(Vector2 place)
    {
    }

    /// <summary>The pointer moved while it is pressed here.</summary>
    protected virtual void OnDragged(Vector2 place)
    {
    }

    protected virtual void OnReleased(bool isClick)
    {
    }

    /// <summary>Whether a finger that is pulled along on it means the widget itself, not what it scrolls in.</summary>
    internal virtual bool KeepsPull => false;

    /// <summary>A place on the screen as it lies without the motion of this widget and those around it.</summary>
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

    /// <summary>Whether what stands in it can be seen at a place.</summary>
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
