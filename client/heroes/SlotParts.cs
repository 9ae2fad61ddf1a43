using Borvane.Client.Ui.Look;

namespace Borvane.Client.Heroes;

/// <summary>A hollow for something that a hero doesn't wear yet.</summary>
public sealed class SlotSkin : ControlSkin
{
    public static readonly SlotSkin Free = new(Palette.PlateRim);

    /// <summary>He is not there yet.</summary>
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

/// <summary>Adds slots.</summary>
public static class SlotParts
{
    /// <param name="icon">One of <see cref="Icons"/>: what belongs there.</param>
    public static Button AddEmptySlot(this Widget into, float size, string icon)
    {
        var slot = into.Add(new Button { Width = size, Height = size, Skin = SlotSkin.Free }, "slot");
        slot.AddIcon(icon, size * 0.42f, Palette.OffLetters).RimWidth = 0;
        return slot;
    }
}
