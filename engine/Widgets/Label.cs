namespace Borvane.Engine;

/// <summary>A text, as it stands or by its term.</summary>
public sealed class Label : Widget
{
    /// <summary>What it says. Setting it drops the term.</summary>
    public string Text
    {
        get => Term is null ? field : World.Translations[Term];
        set
        {
            field = value;
            Term = null;
        }
    }
    = "";

    /// <summary>The term whose text it shows, in whatever language the game speaks.</summary>
    public string? Term { get; set; }

    public Color Color { get; set; } = Color.White;

    /// <summary>The letters' height.</summary>
    public float Size { get; set; } = 17;

    public TextFace Face { get; set; }

    public TextAlign Align { get; set; }

    /// <summary>The dark edge round its letters.</summary>
    public float RimWidth { get; set; }

    public bool IsRightToLeft { get; set; }

    protected override float Want(int axis) => axis == 0 ? World.View.Screen.Measure(Text, Size, Face) : Size * 1.3f;

    protected override void Draw(ScreenText screen) => screen.Add(
        new(ScreenItemKind.Text, new(Area.Low.X + Area.Size.X * (int)Align / 2, Area.Middle.Y - Size * 0.35f), new(Size))
        {
            Text = Text,
            Color = Color,
            Align = Align,
            Face = Face,
            RimWidth = RimWidth,
        });
}
