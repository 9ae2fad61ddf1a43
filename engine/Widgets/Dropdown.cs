namespace Borvane.Engine;

/// <summary>Lets the player choose one of several options, which open in a list over everything else.</summary>
public sealed class Dropdown : Control
{
    private readonly ReactiveProperty<int> chosen = new(-1);
    private readonly List<Button> buttons = [];
    private SceneObject? opened;

    /// <summary>The options: texts, or terms if <see cref="AreTerms"/>. Setting them clears the choice.</summary>
    public IReadOnlyList<string> Options
    {
        get;
        set
        {
            Close();
            field = value;
            Chosen = -1;
        }
    }
    = [];

    public bool AreTerms { get; init; }

    /// <summary>Creates the button of an option, with a label in it.</summary>
    public required Func<Widget, Button> MakeOption { get; init; }

    /// <summary>The skin of the list.</summary>
    public Skin? ListSkin { get; init; }

    public Edges ListPadding { get; init; } = 8;

    /// <summary>Shows the chosen option.</summary>
    public Label? Caption { get; set; }

    /// <summary>The index of the chosen option, or -1. Subscribers get the current value at once, then every change.</summary>
    public IReadOnlyReactiveProperty<int> Values => chosen;

    /// <summary>-1 for none.</summary>
    public int Chosen
    {
        get => chosen.Value;
        set
        {
            chosen.Value = value >= 0 && value < Options.Count ? value : -1;
            Say(Caption, chosen.Value);
        }
    }

    public bool IsOpen => opened is not null;

    protected override void Used()
    {
        if (Options.Count == 0)
            return;

        // The list has a screen of its own, so that nothing clips it and a click beside it closes it.
        opened = Object.AddChild("options");
        var screen = opened.Add(new ScreenRoot { Order = Object.GetInParents<ScreenRoot>()?.Order ?? 0 });
        screen.CatchesPointer = true;
        screen.PointerClicked.Listen(screen, _ => Close());
        var scroll = screen.Add(new Scroll { Skin = ListSkin, Padding = ListPadding, Anchor = At.BottomLeft });
        var list = scroll.Add(new Column { Gap = 4, Width = Length.Fill });
        buttons.Clear();
        for (var i = 0; i < Options.Count; i++)
            AddOption(list, i);

        Place(scroll);
        World.LateUpdates.Listen(screen, _ => Place(scroll));
        World.Selection.Select(buttons[Math.Max(0, Chosen)].Object);
    }

    protected override bool OnCancel()
    {
        var wasOpen = IsOpen;
        Close();
        return wasOpen;
    }

    protected override void Disabled()
    {
        Close();
        base.Disabled();
    }

    private void AddOption(Column into, int index)
    {
        var button = MakeOption(into);
        button.Width = Length.Fill;
        Say(button.Object.GetInChildren<Label>(), index);
        button.Clicked.Listen(button, _ =>
        {
            Chosen = index;
            Close();
        });
        buttons.Add(button);
    }

    private void Say(Label? label, int index)
    {
        if (label is null)
            return;

        label.Text = index < 0 || AreTerms ? "" : Options[index];
        if (index >= 0 && AreTerms)
            label.Term = Options[index];
    }

    /// <summary>Places the list below the control if there is enough room, or more than above it.</summary>
    private void Place(Scroll scroll)
    {
        const float gap = 6;
        var below = Area.Low.Y - gap * 2;
        var above = World.View.Screen.Size.Y - Area.High.Y - gap * 2;
        var goesDown = below >= MathF.Min(scroll.Area.Size.Y, above);
        scroll.Width = Area.Size.X;
        scroll.Height = Length.Content with { AtMost = goesDown ? below : above };
        scroll.Pivot = goesDown ? At.TopLeft : At.BottomLeft;
        scroll.Offset = new(Area.Low.X, goesDown ? Area.Low.Y - gap : Area.High.Y + gap);
    }

    private void Close()
    {
        if (opened is null)
            return;

        var closing = opened;
        opened = null;
        closing.IsActive = false;
        closing.Destroy();
        if (Object.IsActiveInHierarchy)
            World.Selection.Select(Object);
    }
}
