using System.Text;

namespace Borvane.Engine;

/// <summary>
/// Separates a text from its markup: <c>&lt;color=#RRGGBB&gt;…&lt;/color&gt;</c> colours letters, <c>&lt;picture=name&gt;</c>
/// inserts a picture.
/// </summary>
internal sealed class MarkedText
{
    /// <summary>The placeholder for a picture.</summary>
    public const char PictureSign = '\uFFFC';

    private readonly StringBuilder letters = new();
    private readonly List<(int From, Color? Color)> colors = [];
    private readonly List<(int At, string Name)> pictures = [];

    public string Letters { get; private set; } = "";

    public void Read(string text, bool isPlain)
    {
        colors.Clear();
        pictures.Clear();
        if (isPlain || !text.Contains('<'))
        {
            Letters = text;
            return;
        }

        letters.Clear();
        var place = 0;
        while (place < text.Length)
        {
            var end = text[place] == '<' ? text.IndexOf('>', place) : -1;
            if (end > 0 && ReadMark(text.AsSpan((place + 1)..end)))
                place = end + 1;
            else
                letters.Append(text[place++]);
        }

        Letters = letters.ToString();
    }

    public Color? ColorAt(int letter)
    {
        Color? color = null;
        foreach (var (from, next) in colors)
        {
            if (from > letter)
                break;

            color = next;
        }

        return color;
    }

    public string? PictureAt(int letter)
    {
        foreach (var (at, name) in pictures)
        {
            if (at == letter)
                return name;
        }

        return null;
    }

    private bool ReadMark(ReadOnlySpan<char> mark)
    {
        const string color = "color=", picture = "picture=";
        if (mark is "/color")
        {
            colors.Add((letters.Length, null));
            return true;
        }

        if (mark.StartsWith(color) && Color.TryParse(mark[color.Length..], out var found))
        {
            colors.Add((letters.Length, found));
            return true;
        }

        if (!mark.StartsWith(picture))
            return false;

        pictures.Add((letters.Length, mark[picture.Length..].ToString()));
        letters.Append(PictureSign);
        return true;
    }
}
