namespace Borvane.Engine;

/// <summary>Defines what happens to a text that is longer than its space.</summary>
public enum TextFit
{
    /// <summary>It stays on one line and gets smaller, as long as it stays readable; then it ends with an ellipsis.</summary>
    Shrink,

    /// <summary>It continues on the next line.</summary>
    Wrap,

    /// <summary>It ends with an ellipsis.</summary>
    Cut,
}

/// <summary>A text and its style.</summary>
/// <param name="IsPlain">Whether markup in the text is shown literally.</param>
internal readonly record struct TextLook(string Text, float Size, TextFace Face, TextFit Fit, bool BeginsAtRight, bool IsPlain)
{
    /// <summary>Smaller letters can't be read at the distance from which people play.</summary>
    private const float LeastSize = 14;

    /// <summary>The distance from one line to the next, in parts of the font size.</summary>
    public const float LineHeight = 1.25f;

    public float Least => MathF.Min(Size, LeastSize);
}

/// <summary>Letters of one colour on one line, or a picture among them.</summary>
/// <param name="Left">From the line's start.</param>
internal readonly record struct TextPiece(int Line, float Left, float Width, string Text, Color? Color, ScreenPicture? Picture);
