namespace Borvane.Engine;

/// <summary>How a widget looks around what stands in it. One may be shared by any number of widgets.</summary>
public abstract class Skin
{
    public abstract void Draw(Widget widget, ScreenText screen);

    /// <summary>How far the widget is moved now, as one that is pressed goes down.</summary>
    public virtual Vector2 Move(Widget widget) => Vector2.Zero;

    /// <summary>Over what stands in the widget.</summary>
    public virtual void DrawOver(Widget widget, ScreenText screen)
    {
    }
}
