using Borvane.Game.Core;

namespace Borvane.Client.Ui.Look;

/// <summary>Draws the background of an item's cell in the colours of its rarity.</summary>
public sealed class CellSkin : ControlSkin
{
    /// <summary>Draws nothing but the frame round a selected cell.</summary>
    public static readonly CellSkin Bare = new(null);

    private static readonly CellSkin[] All = [.. Enum.GetValues<Rarity>().Select(rarity => new CellSkin(RarityColors.Of(rarity)))];

    private readonly RarityColors? colors;

    private CellSkin(RarityColors? colors)
    {
        this.colors = colors;
        Corner = 16;
    }

    public static CellSkin Of(Rarity rarity) => All[(int)rarity];

    public override void Draw(Widget widget, ScreenText screen)
    {
        if (colors is null)
            return;

        const float rim = 3, edge = 2;
        var area = widget.Area;
        var light = ((Control)widget).State == InteractionState.Highlighted ? 1.12f : 1;
        screen.Shade(area, Corner, 4);
        screen.Box(area.Middle, area.Size, Corner, colors.Edge.Shade(light), Palette.Ink, rim);
        var inner = area.Grow(-rim - edge);
        var corner = Corner - rim - edge;
        screen.Box(inner.Middle, inner.Size, corner, colors.Middle.Shade(light), lowColor: colors.Dark.Shade(light));

        // A soft light, a little above the middle.
        var glow = inner.Size * 0.62f;
        screen.Add(new(ScreenItemKind.Box, inner.Middle + new Vector2(0, inner.Size.Y * 0.14f), glow)
        {
            Corner = glow.Y / 2,
            Color = colors.Light.Shade(light),
            LowColor = colors.Light.Shade(light),
            Soft = inner.Size.Y * 0.42f,
        });
    }
}

/// <summary>The badge at a cell's upper right corner.</summary>
public enum CellBadge
{
    None,

    /// <summary>The player has not looked at it yet.</summary>
    New,

    /// <summary>Equipped, or claimed.</summary>
    Done,
    Locked,
    Upgrade,

    /// <summary>There is more of it than usual.</summary>
    Boost,
}

/// <summary>A cell that shows an item with its rarity, amount, level and badge.</summary>
public sealed class ItemCell
{
    private static readonly Plate LevelBack = new() { Color = Palette.Ink, Corner = 8 };

    private readonly Picture picture;
    private readonly Emblem emblem;
    private readonly Label amount;
    private readonly Stack level;
    private readonly Label levelNumber;
    private readonly Badge badge;

    // Few cells need these, and there may be very many cells.
    private Label? chance;
    private Choice? choice;

    internal ItemCell(Widget into, float size)
    {
        Button = into.Add(new Button { Width = size, Height = size, Skin = CellSkin.Of(Rarity.Na) });
        picture = Button.Add(new Picture { Width = Length.Share(0.9f), Height = Length.Share(0.9f) });
        emblem = Button.Add(new Emblem());
        amount = AddNumber(At.BottomRight, 3);
        level = Button.Add(new Stack { Anchor = At.TopLeft, Offset = new(6, -6), Padding = new(4, 0), Height = 20, Skin = LevelBack });
        levelNumber = level.AddLabel(TextStyle.Small with { Size = 14, RimWidth = 0 });
        badge = Button.Add(new Badge { Anchor = At.TopRight });
        levelNumber.Width = Length.Content with { AtLeast = 20 };
        levelNumber.Align = TextAlign.Center;
        Level = "";
        Paint();
    }

    public Button Button { get; }

    /// <summary>The size of the cell, from which that of its numbers follows.</summary>
    public Vector2 Size
    {
        set
        {
            (Button.Width, Button.Height) = (value.X, value.Y);
            FitNumber(amount);
            if (chance is not null)
                FitNumber(chance);
        }
    }

    public ScreenPicture? Picture
    {
        set => picture.Shown = value;
    }

    /// <summary>Darkens the picture, for example that of a claimed or sold-out item.</summary>
    public Color Tint
    {
        set => picture.Tint = value;
    }

    /// <summary>For an item that is sold out.</summary>
    public bool IsGrey
    {
        set => picture.Grey = value ? 1 : 0;
    }

    /// <summary>The item whose icon is drawn on the picture. Only perks have one.</summary>
    public ItemData? Signed
    {
        set => emblem.Show(value);
    }

    public Rarity Rarity
    {
        get;
        set
        {
            field = value;
            Paint();
        }
    }

    /// <summary>Whether the picture is shown without a background.</summary>
    public bool IsBare
    {
        get;
        set
        {
            field = value;
            Paint();
        }
    }

    /// <summary>Whether the screen shows this item's details, whichever control keys and gamepad have selected.</summary>
    public bool IsChosen
    {
        set
        {
            if (value && choice is null)
            {
                choice = Button.Add(new Choice { Width = Length.Fill, Height = Length.Fill });

                // Below the badge.
                choice.Object.MoveAmongSiblings(1);
            }

            choice?.Object.IsActive = value;
        }
    }

    /// <summary>The amount, or the chance to get the item.</summary>
    public string Amount
    {
        set => amount.Text = value;
    }

    /// <summary>Shows a sign for infinity in place of an amount: an 8 that lies on its side.</summary>
    public bool IsEndless
    {
        set
        {
            amount.Turn = value ? 90 : 0;
            if (value)
                Amount = "8";
        }
    }

    public Color AmountColor
    {
        set => amount.Color = value;
    }

    /// <summary>The chance to get the item, for a cell that also shows an amount.</summary>
    public string Chance
    {
        set
        {
            if (value.Length > 0)
                chance ??= AddNumber(At.TopLeft, -3);

            chance?.Text = value;
        }
    }

    /// <summary>The level of a perk; hidden if empty.</summary>
    public string Level
    {
        set
        {
            levelNumber.Text = value;
            level.Object.IsActive = value.Length > 0;
        }
    }

    public CellBadge Badge
    {
        set => badge.Shown = value;
    }

    private void Paint()
    {
        Button.Skin = IsBare ? CellSkin.Bare : CellSkin.Of(Rarity);
        picture.Width = picture.Height = IsBare ? Length.Fill : Length.Share(0.9f);

        // Without a background, the badge sits on the picture.
        badge.Offset = IsBare ? new(-18, -4) : new(9, 9);
    }

    private Label AddNumber(Vector2 corner, float offset)
    {
        var number = Button.AddLabel(TextStyle.Small);
        number.Anchor = corner;
        number.Offset = new(0, offset);
        number.OffColor = null;
        FitNumber(number);
        return number;
    }

    private void FitNumber(Label number)
    {
        number.Size = MathF.Max(TextStyle.Small.Size, MathF.Round(Button.Width.Pixels!.Value / 5.5f));
        number.Padding = new(number.Size * 0.4f, 0);
    }

    /// <summary>The frame of the chosen cell. It stays when keys and gamepad select another control.</summary>
    private sealed class Choice : Widget
    {
        private const float Rim = 4;

        protected override void Draw(ScreenText screen) => screen.Box(Area.Middle, Area.Size, 16, Color.White.WithOpacity(0), Palette.Honey, Rim);
    }
}

/// <summary>Draws the badge at a cell's corner.</summary>
public sealed class Badge : Widget
{
    private const float Size = 28;
    private const float DotSize = 20;

    public Badge() => Width = Height = Size;

    public CellBadge Shown { get; set; }

    protected override void Draw(ScreenText screen)
    {
        switch (Shown)
        {
            case CellBadge.New:
                Dot.Draw(screen, Area.Middle, DotSize);
                break;
            case CellBadge.Done:
                Draw(screen, Icons.Check, Palette.Leaf);
                break;
            case CellBadge.Locked:
                Draw(screen, Icons.Lock, Color.Hex(0x4A5A80));
                break;
            case CellBadge.Upgrade:
                Draw(screen, Icons.ArrowUpward, Palette.Honey);
                break;
            case CellBadge.Boost:
                Draw(screen, Icons.Bolt, Palette.Sky);
                break;
        }
    }

    private void Draw(ScreenText screen, string icon, Color color)
    {
        const float letters = 18;
        screen.Disc(Area.Middle, Size, color, Palette.Ink, 3);
        screen.Add(new(ScreenItemKind.Text, Area.Middle - new Vector2(0, letters * 0.5f), new(letters))
        {
            Text = icon, Color = Color.White, Align = TextAlign.Center,
        });
    }
}

/// <summary>A red dot that marks something new.</summary>
public sealed class Dot : Widget
{
    private const float Normal = 20;
    private const float WithCount = 26;

    private static readonly Color Light = Color.Hex(0xFF9D86);

    /// <summary>Places the dot at the upper right corner of its parent.</summary>
    public Dot()
    {
        Width = Height = Normal;
        Anchor = At.TopRight;
        Offset = new(7, 7);
    }

    /// <summary>Adds a number to the dot, and makes room for it.</summary>
    public Label AddCount()
    {
        Height = WithCount;
        Width = Length.Content with { AtLeast = WithCount };
        Padding = new(6, 0);
        return this.AddLabel(TextStyle.Small with { Size = 16 });
    }

    protected override void Draw(ScreenText screen) =>
        screen.Box(Area.Middle, Area.Size, Area.Size.Y / 2, Light, Palette.Ink, 3, lowColor: Palette.Tile);

    internal static void Draw(ScreenText screen, Vector2 place, float size) =>
        screen.Disc(place, size, Light, Palette.Ink, 3, lowColor: Palette.Tile);
}

/// <summary>Adds item cells.</summary>
public static class CellParts
{
    public static ItemCell AddCell(this Widget into, float size = 96) => new(into, size);
}
