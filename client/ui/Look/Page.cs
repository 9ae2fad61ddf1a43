namespace Borvane.Client.Ui.Look;

/// <summary>
/// A full screen. At the top is its canvas, below that a row with the back button, the title and the player's currencies. The
/// rest of the window is for the content.
/// </summary>
public sealed class Page : Widget
{
    private const float Top = 46;
    private const float HeadHeight = 60;
    private const float Gap = 18;

    /// <summary>The greatest width of the content: longer lines are hard to read.</summary>
    private const float Widest = 1440;

    /// <summary>A window narrower than this has smaller margins.</summary>
    private const float Narrow = 1100;

    private readonly Row head;

    private Page(Widget into, Color canvas, string? term, string text, ScreenPicture? sign)
    {
        Width = Height = Length.Fill;
        into.Add(this, "page");
        Canvas = Add(new Awning(canvas) { Width = Length.Fill, Height = Awning.PageHeight, Anchor = At.Top });
        head = Add(new Row { Gap = 16, Width = Length.Fill, Height = HeadHeight, Anchor = At.Top, Offset = new(0, -Top) });
        Back = head.AddIconButton(Icons.ArrowBack);
        if (sign is not null)
            head.Add(new Picture { Shown = sign, Width = 66, Height = 66 });

        Title = head.AddLabel(TextStyle.Title, term, text);
        Beside = head.Add(new Row { Gap = 10 });
        head.Add(new Stack { Width = Length.Fill });
        Purse = head.Add(new Row { Gap = 14 });
        Body = Add(new Stack { Width = Length.Fill with { AtMost = Widest }, Height = Length.Fill });
    }

    public Awning Canvas { get; }

    public Button Back { get; }

    public Label Title { get; }

    /// <summary>For small buttons beside the title.</summary>
    public Row Beside { get; }

    /// <summary>For the player's currencies, at the right: see <see cref="KeyParts.AddPurse"/>.</summary>
    public Row Purse { get; }

    /// <summary>For the screen's content.</summary>
    public Stack Body { get; }

    /// <summary>
    /// The distance in metres up to which the scene behind the page stays sharp. At 0 all of it is blurred and darkened.
    /// </summary>
    public float SharpTo { get; set; }

    /// <param name="canvas">One of the colours of <see cref="Awning"/>.</param>
    /// <param name="term">The title's term, if it has one.</param>
    public static Page Open(Widget into, Color canvas, string? term = null, string text = "", ScreenPicture? sign = null) =>
        new(into, canvas, term, text, sign);

    protected override void Spread(int axis)
    {
        var margin = World.View.Screen.Size.X < Narrow ? 20 : 32;
        head.Padding = new(margin, 0);
        Body.Padding = new(margin, margin, Top + HeadHeight + Gap, margin);
        base.Spread(axis);
    }

    /// <summary>Blurs and darkens the village behind the page, so that the content stands out.</summary>
    protected override void Draw(ScreenText screen)
    {
        screen.Blur(SharpTo);
        if (SharpTo > 0)
            return;

        screen.Box(Area.Middle, Area.Size, 0, Color.Hex(0x22305C).WithOpacity(0.45f), lowColor: Color.Hex(0x151C3A).WithOpacity(0.75f));
    }
}

/// <summary>
/// A box over a screen: a question, an error, a gift. A veil darkens the screen behind it. The box is as high as its content, and
/// has a canvas in the colour of that screen.
/// </summary>
public sealed class Box : Widget
{
    private const float Overhang = 12;

    private Box(Widget into, Color canvas, float width, bool canClose)
    {
        Width = Height = Length.Fill;
        CatchesPointer = true;
        into.Add(this, "box");
        Frame = Add(new Stack { Width = width + Overhang * 2 });
        Content = Frame.Add(new Column { Gap = 20, Width = width, Padding = new(34, 34, 62, 36), Skin = Plate.Box });
        Canvas = Frame.Add(new Awning(canvas) { Width = Length.Fill, Height = Awning.PageHeight, Anchor = At.Top });
        if (!canClose)
            return;

        Close = Frame.Add(new Button { Width = 50, Height = 50, Skin = RoundSkin.Close, Anchor = At.TopRight, Offset = new(14, 12) });
        Close.AddIcon(Icons.Close, 28);
    }

    /// <summary>How much to darken the blurred screen behind the box, from 0 to 1.</summary>
    public float Darkness { get; set; } = 0.6f;

    /// <summary>All of it but the veil: the part that animations move.</summary>
    public Stack Frame { get; }

    /// <summary>For the content, from top to bottom.</summary>
    public Column Content { get; }

    public Awning Canvas { get; }

    public Button? Close { get; }

    /// <param name="canvas">One of the colours of <see cref="Awning"/>.</param>
    public static Box Open(Widget into, Color canvas, float width = 636, bool canClose = false) => new(into, canvas, width, canClose);

    /// <summary>Opens a veil without a box: the frame fills the screen, and is empty.</summary>
    public static Box OpenVeil(Widget into)
    {
        var box = new Box(into, default, width: 0, canClose: false);
        box.Frame.Width = box.Frame.Height = Length.Fill;
        box.Content.Object.IsActive = box.Canvas.Object.IsActive = false;
        return box;
    }

    protected override void Draw(ScreenText screen)
    {
        screen.Blur();
        screen.Box(Area.Middle, Area.Size, 0, Color.Hex(0x10152A).WithOpacity(Darkness));
    }
}
