namespace Borvane.Engine;

/// <summary>Something that fills a rectangle of the screen.</summary>
public abstract class ScreenPicture;
