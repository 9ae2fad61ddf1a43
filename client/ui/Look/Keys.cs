namespace Borvane.Client.Ui.Look;

/// <summary>Draws a key of a keyboard, or a gamepad's round button.</summary>
public sealed class KeySkin : Skin
{
    public static readonly KeySkin Key = new(7);
    public static readonly KeySkin Round = new(13);

    private readonly float corner;

    private KeySkin(float corner) => this.corner = corner;

    public override void Draw(Widget widget, ScreenText screen)
    {
        var area = widget.Area;
        screen.Box(area.Middle - new Vector2(0, 2), area.Size, corner, Color.Hex(0x12172A));
        screen.Box(area.Middle, area.Size, corner, Color.Hex(0x56658F), Color.Hex(0x93A3CF), 2, lowColor: Color.Hex(0x3B4870));
    }
}

/// <summary>Adds pictures of keys, and amounts of currencies.</summary>
public static class KeyParts
{
    private static readonly Plate PurseBack = new()
    {
        Color = Palette.Plate.WithOpacity(0.91f), LowColor = Color.Hex(0x151B31).WithOpacity(0.94f), Rim = Palette.PlateRim, RimWidth = 2, Corner = 20,
    };

    /// <summary>Adds a key with the text that is printed on it.</summary>
    public static Label AddKey(this Widget into, string text, bool isRound = false, Color? color = null)
    {
        var key = into.AddLabel(TextStyle.Text with { Size = 15, Color = color ?? Color.White }, text: text);
        key.Height = 26;
        key.Width = isRound ? 26 : Length.Content with { AtLeast = 26 };
        key.Padding = isRound ? default : new Edges(7, 0);
        key.Align = TextAlign.Center;
        key.Skin = isRound ? KeySkin.Round : KeySkin.Key;
        return key;
    }

    /// <summary>Adds an amount of a currency. The button, if there is one, is for getting more of it.</summary>
    public static (Label Amount, Button? More) AddPurse(this Widget into, ScreenPicture? picture, string amount = "", bool hasMore = false)
    {
        var purse = into.Add(new Row { Height = 40, Gap = 6, Padding = new(0, 8, 0, 0), Skin = PurseBack });
        purse.Add(new Picture { Shown = picture, Width = 44, Height = 44 });
        var label = purse.AddLabel(TextStyle.Row with { RimWidth = 0 }, text: amount);
        return (label, hasMore ? purse.AddMore() : null);
    }

    private static Button AddMore(this Widget into)
    {
        var button = into.Add(new Button { Width = 24, Height = 24, Skin = RoundSkin.Leaf });
        button.AddIcon(Icons.Add, 18).RimWidth = 0;
        return button;
    }
}

/// <summary>A round button.</summary>
public sealed class RoundSkin : ControlSkin
{
    public static readonly RoundSkin Leaf = new(Palette.Leaf, Palette.Leaf);

    /// <summary>For a button that closes a box.</summary>
    public static readonly RoundSkin Close = new(Color.Hex(0xFF9D86), Palette.Tile);

    private readonly Color high;
    private readonly Color low;

    private RoundSkin(Color high, Color low)
    {
        this.high = high;
        this.low = low;
        Corner = 60;
    }

    public override void Draw(Widget widget, ScreenText screen)
    {
        var light = ((Control)widget).State == InteractionState.Highlighted ? 1.12f : 1;
        screen.Shade(widget.Area, widget.Area.Size.Y / 2, 3);
        screen.Disc(widget.Area.Middle, widget.Area.Size.Y, high.Shade(light), Palette.Ink, widget.Area.Size.Y > 40 ? 3 : 2, low.Shade(light));
    }

    public override void DrawOver(Widget widget, ScreenText screen)
    {
        if (((Control)widget).IsSelected)
            screen.Frame(widget.Area, widget.Area.Size.Y / 2, Palette.Honey);
    }
}
