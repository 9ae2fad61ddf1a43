using Borvane.Client.Ui.Look;

namespace Borvane.Client.Ui;

/// <summary>The game's name, with letters that are tilted and shifted a little, as if set by hand.</summary>
public sealed class Logo : Widget
{
    private const float NormalSize = 112;
    private const float TopSize = 76;
    private const float TopDistance = 72;

    private static readonly string[] Name = ["B", "O", "R", "V", "A", "N", "E"];

    /// <summary>The letters' height, where there is room for all of them.</summary>
    public float Size { get; init; } = NormalSize;

    /// <summary>For animations: how many letters are visible. A fraction shows the last one in part.</summary>
    public float Shown { get; set; } = LetterCount;

    public static int LetterCount => Name.Length;

    /// <summary>Draws the name at the top of a screen.</summary>
    public static void Write(ScreenText screen) => Write(screen, new(screen.Size.X / 2, screen.Size.Y - TopDistance), TopSize);

    /// <summary>Draws the name centred on a place.</summary>
    /// <param name="shown">See <see cref="Shown"/>.</param>
    public static void Write(ScreenText screen, Vector2 middle, float size, float shown = float.MaxValue)
    {
        // The shadows of all letters come first, so that none covers a letter.
        for (var pass = 0; pass < 2; pass++)
        {
            var left = middle.X - Measure(screen, size) / 2;
            for (var i = 0; i < Name.Length; i++)
            {
                var width = screen.Measure(Name[i], size, TextFace.Display);
                Write(screen, i, new(left + width / 2, middle.Y), size, Math.Clamp(shown - i, 0, 1), isBelow: pass == 0);
                left += width + Gap(size);
            }
        }
    }

    /// <summary>Moves the name from the middle of a screen to where <see cref="Write(ScreenText)"/> draws it.</summary>
    public void MoveToTop(float part)
    {
        Scale = float.Lerp(1, TopSize / Size, part);
        Shift = new(0, (World.View.Screen.Size.Y / 2 - TopDistance) * part);
    }

    protected override float Want(int axis) => axis == 0 ? Measure(World.View.Screen, Size) : Size;

    protected override void Draw(ScreenText screen) =>
        Write(screen, Area.Middle, Size * MathF.Min(1, Area.Size.X / Measure(screen, Size)), Shown);

    private static float Gap(float size) => size / 37;

    private static float Measure(ScreenText screen, float size)
    {
        var width = Gap(size) * (Name.Length - 1);
        foreach (var letter in Name)
            width += screen.Measure(letter, size, TextFace.Display);

        return width;
    }

    private static void Write(ScreenText screen, int index, Vector2 middle, float size, float part, bool isBelow)
    {
        if (part == 0)
            return;

        var isEven = index % 2 == 0;
        middle.Y += (isEven ? -3 : 4) / NormalSize * size;
        var foot = size * (isBelow ? 0.42f : 0.35f);
        screen.Group(middle, part, Ease.Overshoot(part), isEven ? 3.5f : -3);
        screen.Add(new(ScreenItemKind.Text, middle - new Vector2(0, foot), new(size))
        {
            Text = Name[index],
            Align = TextAlign.Center,
            Face = TextFace.Display,
            Color = isBelow ? Palette.Ink : index == 1 ? Palette.Honey : Color.White,
            RimWidth = size * 0.076f,
        });
        screen.EndGroup();
    }
}
