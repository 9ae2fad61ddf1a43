namespace Borvane.Client.Ui.Look;

/// <summary>Draws a slider: a bar with a knob.</summary>
public sealed class SliderSkin : ControlSkin
{
    public static readonly SliderSkin Honey = new();

    private static readonly Vector2 Knob = new(38, 44);

    public override Vector2 Move(Widget widget) => Vector2.Zero;

    public override void Draw(Widget widget, ScreenText screen)
    {
        var slider = (Slider)widget;
        var area = slider.Area;
        var track = new Area(new(area.Low.X, area.Middle.Y - 13), new(area.Size.X, 26));
        BarSkin.Honey.Draw(screen, track, slider.Part);
        var knob = KnobOf(slider);
        var light = slider.State is InteractionState.Highlighted or InteractionState.Pressed ? 1.08f : 1;
        screen.Shade(knob, 11, 3);
        screen.Box(knob.Middle, knob.Size, 11, Color.Hex(0xEEF2FC).Shade(light), Palette.Ink, 3, lowColor: Color.Hex(0xC3CDE6).Shade(light));
        screen.Box(knob.Middle + new Vector2(0, 5), new(14, 2.5f), 1, Color.Hex(0x8797C3));
        screen.Box(knob.Middle - new Vector2(0, 5), new(14, 2.5f), 1, Color.Hex(0x8797C3));
    }

    public override void DrawOver(Widget widget, ScreenText screen)
    {
        if (((Control)widget).IsSelected)
            screen.Frame(KnobOf((Slider)widget), 11, FrameColor);
    }

    private static Area KnobOf(Slider slider)
    {
        var area = slider.Area;
        var x = area.Low.X + Knob.X / 2 + (area.Size.X - Knob.X) * slider.Part;
        return new(new Vector2(x, area.Middle.Y) - Knob / 2, Knob);
    }
}

/// <summary>Draws a scroll bar at the edge, unless everything fits.</summary>
public sealed class ScrollSkin : Skin
{
    /// <summary>Has no plate. A vertical bar is drawn beside the area, because the content fills all of it.</summary>
    public static readonly ScrollSkin Plain = new(null);

    /// <summary>On a plate.</summary>
    public static readonly ScrollSkin Glass = new(Plate.Glass);

    private readonly Plate? back;

    private ScrollSkin(Plate? back) => this.back = back;

    public override void Draw(Widget widget, ScreenText screen) => back?.Draw(widget, screen);

    public override void DrawOver(Widget widget, ScreenText screen)
    {
        const float width = 6, margin = 6, shortest = 30;
        var scroll = (Scroll)widget;
        if (!scroll.CanScroll)
            return;

        var along = scroll.IsHorizontal ? 0 : 1;
        var room = scroll.Area.Size[along] - margin * 4;
        var length = MathF.Max(shortest, room * scroll.SeenPart);
        var size = new Vector2(width);
        size[along] = length;
        var middle = scroll.IsHorizontal
            ? new Vector2(scroll.Area.Low.X + margin * 2 + length / 2 + (room - length) * scroll.Fraction, scroll.Area.Low.Y + margin)
            : new Vector2(scroll.Area.High.X + (back is null ? margin : -margin), scroll.Area.Low.Y + margin * 2 + length / 2 + (room - length) * scroll.Fraction);
        screen.Box(middle, size, width / 2, Palette.Soft.WithOpacity(0.6f));
    }
}

/// <summary>Draws a field for a code, with each character on its own card.</summary>
public sealed class CodeSkin : ControlSkin
{
    public static readonly CodeSkin Cards = new();

    private const float Gap = 22;

    public override Vector2 Move(Widget widget) => Vector2.Zero;

    public override void Draw(Widget widget, ScreenText screen)
    {
        var input = (TextInput)widget;
        for (var i = 0; i < input.MostLetters; i++)
        {
            var card = CardOf(input, i);
            var isNext = input.IsWriting && i == Math.Min(input.Caret, input.MostLetters - 1);
            screen.Shade(card, 12, 4);
            screen.Box(card.Middle - new Vector2(0, 6), card.Size, 12, Color.Hex(0xC9A972));
            screen.Box(card.Middle, card.Size, 12, Color.Hex(0xFFF6E4), isNext ? Palette.Honey : default, isNext ? 4 : 0, lowColor: Color.Hex(0xF2DFB8));
            if (i >= input.Text.Length)
                continue;

            var size = card.Size.Y * 0.62f;
            screen.Add(new(ScreenItemKind.Text, card.Middle - new Vector2(0, size * 0.32f), new(size))
            {
                Text = Signs[Math.Clamp(input.Text[i] - FirstSign, 0, Signs.Length - 1)],
                Color = Palette.Ink,
                Align = TextAlign.Center,
                Face = TextFace.Display,
            });
        }
    }

    private const char FirstSign = ' ';

    /// <summary>Every printable character as a string, so that drawing one allocates nothing.</summary>
    private static readonly string[] Signs = [.. Enumerable.Range(FirstSign, 95).Select(sign => $"{(char)sign}")];

    private static Area CardOf(TextInput input, int index)
    {
        var width = (input.Area.Size.X + Gap) / input.MostLetters - Gap;
        return new(input.Area.Low + new Vector2(index * (width + Gap), 6), new(width, input.Area.Size.Y - 6));
    }
}

/// <summary>Adds sliders, dropdowns and fields for codes.</summary>
public static class FieldParts
{
    public static Slider AddSlider(this Widget into, float least = 0, float most = 1, float step = 0.05f) =>
        into.Add(new Slider { Least = least, Most = most, Step = step, Width = Length.Fill, Height = 44, Skin = SliderSkin.Honey });

    /// <summary>Adds a field for a code with a fixed number of characters.</summary>
    public static TextInput AddCode(this Widget into, int letters, string allowed) =>
        into.Add(new TextInput { MostLetters = letters, Letters = allowed, Width = Length.Fill, Height = 104, Skin = CodeSkin.Cards });

    /// <summary>Adds a button that shows the chosen option and opens the list of all options.</summary>
    /// <param name="areTerms">Whether its options are terms.</param>
    public static Dropdown AddDropdown(this Widget into, bool areTerms = false)
    {
        var size = ButtonSize.Small;
        var dropdown = into.Add(new Dropdown
        {
            AreTerms = areTerms,
            Width = Length.Content with { AtLeast = 116 },
            Height = size.Height,
            Padding = new(size.Sides, size.Sides / 2, 0, size.Edge / 2),
            Skin = new BlockSkin(Paint.Slate) { Corner = size.Corner, Edge = size.Edge },
            ListSkin = ScrollSkin.Glass,
            MakeOption = MakeOption,
        });
        var row = dropdown.Add(new Row { Gap = 4, Width = Length.Fill });
        dropdown.Caption = row.AddLabel(TextStyle.Small);
        dropdown.Caption.Width = Length.Fill;
        row.AddIcon(Icons.ArrowDropDown, 26);
        return dropdown;
    }

    private static Button MakeOption(Widget into) => into.AddButton(Paint.Dark, size: ButtonSize.Small, name: "option");
}
