namespace Borvane.Client.Ui.Look;

/// <summary>Draws a tab: honey when it is on, dark when it is off.</summary>
public sealed class TabSkin : ControlSkin
{
    public static readonly TabSkin Tab = new();
    public static readonly TabSkin Small = new() { Corner = 12 };

    private static readonly Color Back = Color.Hex(0x2A3557).WithOpacity(0.9f);

    protected override Color FrameColor => Palette.Honey;

    public override void Draw(Widget widget, ScreenText screen)
    {
        var toggle = (Toggle)widget;
        if (toggle.IsOn)
        {
            screen.Shade(toggle.Area, Corner, 4);
            screen.Block(toggle.Area, Corner, 3, Paint.Honey, 5, toggle.State == InteractionState.Highlighted ? 1.1f : 1);
            return;
        }

        var light = toggle.State == InteractionState.Highlighted ? 1.35f : 1;
        screen.Box(toggle.Area.Middle, toggle.Area.Size, Corner, Back.Shade(light), Palette.Ink, 3);
    }

    public override void DrawOver(Widget widget, ScreenText screen)
    {
        var toggle = (Toggle)widget;
        if (toggle.State == InteractionState.Disabled)
            screen.Box(toggle.Area.Middle, toggle.Area.Size, Corner, Palette.Ink.WithOpacity(0.5f));

        if (toggle.IsSelected)
            screen.Frame(toggle.Area, Corner, toggle.IsOn ? Color.White : Palette.Honey);
    }
}

/// <summary>Adds tabs and switches.</summary>
public static class TabParts
{
    /// <summary>Adds a tab with a picture. Its name is only shown while the tab is on.</summary>
    public static Toggle AddTab(this Widget into, ScreenPicture? picture, string? term = null, string text = "", ToggleGroup? group = null)
    {
        var tab = into.Add(new Toggle { Height = 54, Padding = new(10, 10, 0, 3), Skin = TabSkin.Tab, Group = group });
        var row = tab.Add(new Row { Gap = 8 });
        if (picture is not null)
            row.Add(new Picture { Shown = picture, Width = 40, Height = 40 });

        var name = row.AddLabel(TextStyle.Row with { Size = 20 }, term, text);
        name.Padding = new(0, 6, 0, 0);
        if (picture is not null)
            tab.Values.Listen(tab, isOn => name.Object.IsActive = isOn);

        return tab;
    }

    /// <summary>A small tab with words only.</summary>
    public static Toggle AddSmallTab(this Widget into, string? term = null, string text = "", ToggleGroup? group = null)
    {
        var tab = into.Add(new Toggle { Height = 44, Padding = new(14, 14, 0, 3), Skin = TabSkin.Small, Group = group });
        tab.AddLabel(TextStyle.Small, term, text);
        return tab;
    }
}
