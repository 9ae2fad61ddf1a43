using System.Globalization;
using Borvane.Client.Ui.Look;

namespace Borvane.Client.Match.Hud;

/// <summary>Drawing functions that several parts of the HUD share.</summary>
internal static class HudStrokes
{
    /// <summary>Half the height of a capital letter and of an icon, relative to the text size.</summary>
    private const float HalfCapital = 0.33f, HalfSign = 0.5f;

    /// <summary>Draws a text whose vertical centre is at a place.</summary>
    public static void Print(
        this ScreenText screen, string text, Vector2 place, float size, Color? color = null, float rim = 2.5f, TextAlign align = TextAlign.Center) =>
        screen.Add(new(ScreenItemKind.Text, place - new Vector2(0, size * HalfCapital), new(size))
        {
            Text = text, Color = color ?? Color.White, RimWidth = rim, Align = align, Face = TextFace.Display,
        });

    /// <summary>Draws one of <see cref="Icons"/>, centred at a place.</summary>
    public static void Sign(this ScreenText screen, string icon, Vector2 place, float size, Color? color = null, float rim = 2) =>
        screen.Add(new(ScreenItemKind.Text, place - new Vector2(0, size * HalfSign), new(size))
        {
            Text = icon, Color = color ?? Color.White, RimWidth = rim, Align = TextAlign.Center,
        });

    /// <summary>Draws a part of a ring, or of a disc if the ring is as thick as its radius.</summary>
    public static void Ring(this ScreenText screen, Vector2 place, float size, float thickness, Color color, float part = 1, float from = 0) =>
        screen.Add(new(ScreenItemKind.Arc, place, new(size)) { Color = color, From = from, Sweep = 360 * part, Thickness = thickness });

    /// <summary>Draws the round background of an ability's icon.</summary>
    public static void Medal(this ScreenText screen, in Area area, Paint paint)
    {
        const float rim = 4, shine = 2.5f;
        var size = area.Size.Y;
        screen.Shade(area, size / 2, 4);
        screen.Disc(area.Middle, size, paint.Light, Palette.Ink, rim, paint.Low);
        screen.Ring(area.Middle, size - rim * 2, shine, Color.White.WithOpacity(0.32f));
    }
}

/// <summary>Caches the texts of numbers, so that drawing a frame allocates none.</summary>
internal static class Numerals
{
    private static readonly string[] Known = [.. Enumerable.Range(0, 1000).Select(Write)];

    public static string Of(int number) => (uint)number < (uint)Known.Length ? Known[number] : Write(number);

    private static string Write(int number) => number.ToString(CultureInfo.InvariantCulture);
}

/// <summary>Formats two numbers, and does so again only when one of them has changed.</summary>
internal sealed class NumberPair(string format)
{
    private (int, int)? written;
    private string text = "";

    public string Write(int first, int second)
    {
        if (written != (first, second))
        {
            written = (first, second);
            text = string.Format(CultureInfo.InvariantCulture, format, first, second);
        }

        return text;
    }
}
