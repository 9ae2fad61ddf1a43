namespace Borvane.Engine;

/// <summary>The game's fonts. They measure texts as the window draws them, so that layout needs no window.</summary>
public sealed class Fonts
{
    /// <summary>The font size from which texts use the heavier display font: titles and large numbers.</summary>
    private const float DisplayFrom = 28;

    private static readonly Lazy<Fonts> Loaded = new(() => new());

    private Fonts()
    {
        var display = Load("Baloo2-ExtraBold");
        var text = Load("Nunito-ExtraBold");
        var rightToLeft = Load("Rubik-ExtraBold");
        var icons = Load("Icons");
        var eastAsian = new EastAsianFont(() => new(File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "DroidSansFallback.ttf"))));
        Display = new(eastAsian, display, text, rightToLeft, icons);
        Text = new(eastAsian, text, display, rightToLeft, icons);
    }

    /// <summary>The fonts that all worlds share, because their files never change.</summary>
    public static Fonts Shared => Loaded.Value;

    public FontStack Display { get; }

    public FontStack Text { get; }

    /// <summary>The fonts for a text of this size.</summary>
    public FontStack Of(float size, TextFace face = TextFace.BySize) => Choose(size, face) == TextFace.Display ? Display : Text;

    internal static TextFace Choose(float size, TextFace face) => face switch
    {
        TextFace.BySize => size >= DisplayFrom ? TextFace.Display : TextFace.Text,
        _ => face,
    };

    /// <summary>The width of a line, in the same unit as its font size.</summary>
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
