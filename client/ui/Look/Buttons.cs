using Borvane.Client.Services;

namespace Borvane.Client.Ui.Look;

/// <summary>The height of a button, and the other measures that go with it.</summary>
public sealed record ButtonSize(float Height, float Letters, float Sides, float Corner, float Edge)
{
    public static readonly ButtonSize Small = new(42, 18, 16, 12, 5);
    public static readonly ButtonSize Normal = new(54, 24, 24, 15, 7);
    public static readonly ButtonSize Large = new(66, 30, 28, 18, 9);

    /// <summary>For a screen's main button.</summary>
    public static readonly ButtonSize Main = new(92, 50, 32, 24, 12);

    /// <summary>High buttons have a thicker rim.</summary>
    public float Rim => Height >= 90 ? 4 : 3;
}

/// <summary>Adds buttons.</summary>
public static class ButtonParts
{
    private static readonly Dictionary<(Paint, ButtonSize), BlockSkin> Skins = Make();

    /// <summary>
    /// Adds a button with a text. It is as wide as the text, which shrinks where there is less room. A screen should have only
    /// one honey button.
    /// </summary>
    /// <param name="icon">One of <see cref="Icons"/>, before the words.</param>
    /// <param name="name">The button's name in the analytics; null for the term.</param>
    public static Button AddButton(
        this Widget into, Paint paint, string? term = null, string text = "", string? icon = null, ButtonSize? size = null, string? name = null)
    {
        size ??= ButtonSize.Normal;
        var button = into.AddBlock(paint, size);
        button.Object.Add(new ButtonClickAnalytics { ButtonName = name ?? term });
        var row = button.Add(new Row { Gap = 8 });
        if (icon is not null)
            row.AddIcon(icon, size.Letters * 1.2f).OffColor = Palette.OffLetters;

        var label = row.AddLabel(TextStyle.Caption with { Size = size.Letters, RimWidth = MathF.Max(2, size.Letters / 10) }, term, text);
        label.Align = TextAlign.Center;
        return button;
    }

    /// <summary>Adds a large button that fills the width.</summary>
    public static Button AddWideButton(this Widget into, Paint paint, string term, string? icon = null)
    {
        var button = into.AddButton(paint, term, icon: icon, size: ButtonSize.Large);
        button.Width = Length.Fill;
        return button;
    }

    /// <summary>Adds a square button with an icon.</summary>
    public static Button AddIconButton(this Widget into, string icon, Paint? paint = null, ButtonSize? size = null)
    {
        size ??= ButtonSize.Normal;
        var button = into.AddBlock(paint ?? Paint.Slate, size);
        button.Width = size.Height;
        button.Padding = new(0, 0, 0, size.Edge / 2);
        button.AddIcon(icon, size.Letters * 1.25f).OffColor = Palette.OffLetters;
        return button;
    }

    /// <summary>Adds an empty button.</summary>
    public static Button AddBlock(this Widget into, Paint paint, ButtonSize size) => into.Add(new Button
    {
        Height = size.Height,
        Padding = new(size.Sides, size.Sides, 0, size.Edge / 2),
        Skin = Skins[(paint, size)],
    });

    private static Dictionary<(Paint, ButtonSize), BlockSkin> Make()
    {
        var skins = new Dictionary<(Paint, ButtonSize), BlockSkin>();
        foreach (var paint in (Paint[])[Paint.Honey, Paint.Leaf, Paint.Tile, Paint.Slate, Paint.Dark])
        {
            foreach (var size in (ButtonSize[])[ButtonSize.Small, ButtonSize.Normal, ButtonSize.Large, ButtonSize.Main])
                skins[(paint, size)] = new(paint) { Corner = size.Corner, Edge = size.Edge, Rim = size.Rim };
        }

        return skins;
    }
}
