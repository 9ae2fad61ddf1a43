namespace Borvane.Game.Match.Maps;

/// <summary>A roof that goes out of the way of whoever looks into the house.</summary>
public sealed class Roof : Component
{
    private const float Seconds = 0.25f;

    private ModelView view = null!;

    public bool IsOpen { get; set; }

    protected override void Created() => view = Get<ModelView>()!;

    protected override void Update()
    {
        var goal = IsOpen ? 0 : 1;
        if (view.Opacity != goal)
            view.Opacity = Math.Clamp(view.Opacity + (IsOpen ? -1 : 1) * World.Clock.Delta / Seconds, 0, 1);
    }
}
