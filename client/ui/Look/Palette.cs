using Borvane.Game.Core;

namespace Borvane.Client.Ui.Look;

/// <summary>The colours of all screens.</summary>
public static class Palette
{
    /// <summary>Rims, letters on paper, the veil under boxes.</summary>
    public static readonly Color Ink = Color.Hex(0x161C31);

    public static readonly Color Plate = Color.Hex(0x253054);
    public static readonly Color PlateLow = Color.Hex(0x181F38);
    public static readonly Color PlateRim = Color.Hex(0x8093C8).WithOpacity(0.5f);

    /// <summary>The next thing to do, what is switched on, and the selected control.</summary>
    public static readonly Color Honey = Color.Hex(0xFFC132);

    /// <summary>Claim, buy, done, health.</summary>
    public static readonly Color Leaf = Color.Hex(0x6FD04C);

    /// <summary>Leave, quit, close, red dots, opponents.</summary>
    public static readonly Color Tile = Color.Hex(0xFF6A4D);

    public static readonly Color Slate = Color.Hex(0x5F719F);

    /// <summary>Armour and the account's level.</summary>
    public static readonly Color Sky = Color.Hex(0x49B0FF);

    /// <summary>The season.</summary>
    public static readonly Color Teal = Color.Hex(0x2FC0B6);

    /// <summary>The Ring.</summary>
    public static readonly Color Storm = Color.Hex(0xB45CF5);

    /// <summary>Side notes.</summary>
    public static readonly Color Soft = Color.Hex(0xC6D0EA);

    /// <summary>Paper, and the letters of a screen that is a picture.</summary>
    public static readonly Color Cream = Color.Hex(0xFFF1D2);

    /// <summary>Disabled controls.</summary>
    public static readonly Color Off = Color.Hex(0x333F66);

    public static readonly Color OffLetters = Color.Hex(0x8897C4);

    public static readonly Color Shadow = Color.Hex(0x0A0E1C);
}

/// <summary>The colours of a painted block, from its upper edge to its lower one.</summary>
public sealed record Paint(Color Shine, Color Light, Color Main, Color Low)
{
    public static readonly Paint Honey = new(Color.Hex(0xFFF6C8), Color.Hex(0xFFE067), Palette.Honey, Color.Hex(0xF29A16));
    public static readonly Paint Leaf = new(Color.Hex(0xDCFFC0), Color.Hex(0xA0EA6F), Palette.Leaf, Color.Hex(0x3F9F34));
    public static readonly Paint Tile = new(Color.Hex(0xFFD6C4), Color.Hex(0xFF9878), Palette.Tile, Color.Hex(0xD63D2C));
    public static readonly Paint Slate = new(Color.Hex(0xADB7D6), Color.Hex(0x8496C8), Palette.Slate, Color.Hex(0x40507A));

    /// <summary>A tab or an option that isn't on.</summary>
    public static readonly Paint Dark = new(Color.Hex(0x3C4870), Color.Hex(0x2F3B60), Color.Hex(0x2A3557), Color.Hex(0x222B49));

    public static readonly Paint Off = new(Color.Hex(0x4C5778), Palette.Off, Palette.Off, Palette.Off);
}

/// <summary>
/// The colours of a rarity. Where the rarity matters, its name is shown too, as some players can't tell the colours apart.
/// </summary>
public sealed record RarityColors(Color Letters, Color Light, Color Middle, Color Dark, Color Edge)
{
    private static readonly RarityColors[] All =
    [
        Of(0xFFFFFF, 0x8B96B0, 0x68738F, 0x485270, 0xAAB4CC),
        Of(0xD9DEE3, 0xA9B3C6, 0x7D89A2, 0x59647F, 0xC3CCDB),
        Of(0x6FCB5B, 0x94DD78, 0x53A947, 0x2F7A38, 0xB4F09A),
        Of(0x4FA8FF, 0x7FC8FF, 0x3A8BE0, 0x2461AE, 0xA8DCFF),
        Of(0xC796FF, 0xCF9EFF, 0x9152DA, 0x6332AB, 0xE0C0FF),
        Of(0xFFB52E, 0xFFDD78, 0xF0A126, 0xC66F12, 0xFFF0AB),
        Of(0xFF8078, 0xFF9D8C, 0xE24A49, 0xA52A3B, 0xFFC6B8),
    ];

    public static RarityColors Of(Rarity rarity) => All[Math.Clamp((int)rarity, 0, All.Length - 1)];

    private static RarityColors Of(uint letters, uint light, uint middle, uint dark, uint edge) =>
        new(Color.Hex(letters), Color.Hex(light), Color.Hex(middle), Color.Hex(dark), Color.Hex(edge));
}
