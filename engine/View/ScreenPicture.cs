namespace Borvane.Engine;

/// <summary>An image that fills a rectangle of the screen.</summary>
public abstract class ScreenPicture
{
    /// <summary>Its width divided by its height.</summary>
    public float Proportion { get; init; } = 1;
}
