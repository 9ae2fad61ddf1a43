namespace Borvane.Engine;

/// <summary>Draws the look of a widget around its content. Any number of widgets can share one.</summary>
public abstract class Skin
{
    public abstract void Draw(Widget widget, ScreenText screen);

    /// <summary>How far the widget is displaced now, as a button moves down when it is pressed.</summary>
    public virtual Vector2 Move(Widget widget) => Vector2.Zero;

    /// <summary>Draws over the content of the widget.</summary>
    public virtual void DrawOver(Widget widget, ScreenText screen)
    {
    }
}
