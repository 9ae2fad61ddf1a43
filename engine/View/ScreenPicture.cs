namespace Borvane.Engine;

/// <summary>Something that fills a rectangle of the screen.</summary>
public abstract class ScreenPicture
{
    /// <summary>Width for each part of height.</summary>
    public float Proportion { get; init; } = 1;
}
