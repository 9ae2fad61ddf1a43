namespace Borvane.Engine;

/// <summary>A bar that shows how much of something there is.</summary>
public sealed class Bar : Widget
{
    /// <summary>0 is empty, 1 full.</summary>
    public float Part
    {
        get;
        set => field = Math.Clamp(value, 0, 1);
    }
}
