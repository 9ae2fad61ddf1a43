namespace Borvane.Engine;

/// <summary>The game's letters. They are as wide here as the window draws them, so whoever lays out needs no window.</summary>
public sealed class Fonts
{
    /// <summary>Titles and large numbers are set in heavier letters.</summary>
    private const float DisplayFrom = 28;

    private static readonly Lazy<Fonts> Loaded = new(() => new());

    private Fonts()
    {
        var display = Load("Baloo2-ExtraBold");
        var text = Load("Nunito-ExtraBold");
        var rightToLeft = Load("Rubik-ExtraBold");
        var icons = Load("Icons");
        Display = new(display, text, rightToLeft, icons);
        Text = new(text, display, rightToLeft, icons);
    }

    /// <summary>All worlds share them: files that never change.</summary>
    public static Fonts Shared => Loaded.Value;

    public FontStack Display { get; }

    public FontStack Text { get; }

    /// <summary>The letters in which a text of this size is set.</summary>
    public FontStack Of(float size, TextFace face = TextFace.BySize) => Choose(size, face) == TextFace.Display ? Display : Text;

    internal static TextFace Choose(float size, TextFace face) => face switch
    {
        TextFace.BySize => size >= DisplayFrom ? TextFace.Display : TextFace.Text,
        _ => face,
    };

    /// <summary>How wide a line is, in the pixels in which its size counts.</summary>
    public float Measure(ReadOnlySpan<char> text, float size, TextFace face = TextFace.BySize) => Of(size, face).Measure(text) * size;

    private static Typeface Load(string name)
    {
        using var file = typeof(Fonts).Assembly.GetManifestResourceStream(name)
            ?? throw new InvalidOperationException($"There is no font '{name}' in the folder engine/Texts/Fonts.");
        var data = new byte[file.Length];
        file.ReadExactly(data);
        return new(data);
    }
}
