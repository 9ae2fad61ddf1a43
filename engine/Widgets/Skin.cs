namespace Borvane.Engine;

/// <summary>How a widget looks around what stands in it. One may be shared by any number of widgets.</summary>
public abstract class Skin
{
    public abstract void Draw(Widget widget, ScreenText screen);

    /// <summary>Over what stands in the widget.</summary>
    public virtual void DrawOver(Widget widget, ScreenText screen)
    {
    }
}
