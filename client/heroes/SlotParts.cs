using Borvane.Client.Ui.Look;

namespace Borvane.Client.Heroes;

/// <summary>Draws an empty slot of a hero.</summary>
public sealed class SlotSkin : ControlSkin
{
    public static readonly SlotSkin Free = new(Palette.PlateRim);

    /// <summary>The hero hasn't unlocked this slot yet.</summary>
    public static readonly SlotSkin Locked = new(Palette.Off);

    private readonly Color rim;

    private SlotSkin(Color rim)
    {
        this.rim = rim;
        Corner = 16;
    }

    public override void Draw(Widget widget, ScreenText screen)
    {
        var isLit = ((Control)widget).State == InteractionState.Highlighted;
        screen.Box(widget.Area.Middle, widget.Area.Size, Corner, Color.Hex(0x0D1224).WithOpacity(0.5f), isLit ? Palette.Soft : rim, 3);
    }
}

/// <summary>The icon of a hero's class, shown on equipment that comes from the class.</summary>
public sealed class ClassSign : Widget
{
    private const float Size = 30;
    private const float Letters = 20;

    public ClassSign() => Width = Height = Size;

    /// <summary>The name of the class's icon; null to show none.</summary>
    public string? Icon { get; set; }

    protected override void Draw(ScreenText screen)
    {
        if (Icon is null)
            return;

        screen.Disc(Area.Middle, Size, Color.Hex(0x8496C8), Palette.Ink, 3, lowColor: Color.Hex(0x40507A));
        screen.Add(new(ScreenItemKind.Text, Area.Middle - new Vector2(0, Letters * 0.5f), new(Letters))
        {
            Text = Icons.Named(Icon), Color = Color.White, Align = TextAlign.Center,
        });
    }
}

/// <summary>Adds slots.</summary>
public static class SlotParts
{
    /// <param name="icon">One of <see cref="Icons"/>, for what belongs in the slot.</param>
    public static Button AddEmptySlot(this Widget into, float size, string icon)
    {
        var slot = into.Add(new Button { Width = size, Height = size, Skin = SlotSkin.Free }, "slot");
        slot.AddIcon(icon, size * 0.42f, Palette.OffLetters).RimWidth = 0;
        return slot;
    }

    /// <summary>Adds the icon at the corner of a slot.</summary>
    public static ClassSign AddClassSign(this Widget into) => into.Add(new ClassSign { Anchor = At.TopLeft, Offset = new(-8, 8) });
}
