using Borvane.Engine;

namespace Borvane.Tests.Engine;

public sealed class WidgetTests : IDisposable
{
    private readonly World world = new();
    private readonly TestKeys keys;

    public WidgetTests()
    {
        keys = new(world);
        world.Selection.Keys = keys;
    }

    public void Dispose() => world.Dispose();

    [Fact]
    public void A_row_distributes_its_remaining_width()
    {
        var row = Open(new Row { Width = 500, Height = 100, Gap = 10, Padding = 20, Anchor = At.BottomLeft });
        var narrow = row.Add(new Stack { Width = 100, Height = 30, Anchor = At.Top });
        var one = row.Add(new Stack { Width = Length.Fill, Height = Length.Fill });
        var two = row.Add(new Stack { Width = Length.Share(2), Height = 10 });
        world.Step(0.1);

        Assert.Equal(new Area(new(20, 50), new(100, 30)), narrow.Area);
        Assert.Equal(new Area(new(130, 20), new(113, 60)), one.Area);
        Assert.Equal(new Area(new(253, 45), new(227, 10)), two.Area);

        two.Width = two.Width with { AtMost = 100 };
        world.Step(0.1);
        Assert.Equal(new Area(new(380, 45), new(100, 10)), two.Area);
    }

    [Fact]
    public void Widgets_sized_by_their_content_shrink_in_a_row_that_is_too_short()
    {
        var row = Open(new Row { Width = 200, Gap = 10 });
        var button = row.Add(new Stack { Width = 60, Height = 40 });
        var text = row.Add(new Label { Text = "Words that are far too long for a row as short as this one", Fit = TextFit.Wrap });
        world.Step(0.1);

        Assert.Equal(60, button.Area.Size.X);
        Assert.Equal(130, text.Area.Size.X, 1f);
        Assert.True(text.Area.Size.Y > text.Size * 3, $"{text.Area} is too low for several lines.");
        Assert.True(row.Area.Grow(0.5f).Contains(text.Written.Low) && row.Area.Grow(0.5f).Contains(text.Written.High));
    }

    [Fact]
    public void A_centred_text_is_complete_at_every_window_size()
    {
        var plate = Open(new Stack { Padding = new(12, 0), Anchor = At.Top });
        var text = plate.Add(new Label { Text = "Quality: Low", Size = 14 });
        var cut = new List<Vector2>();
        for (var width = 640; width < 1920; width++)
        {
            foreach (var height in (ReadOnlySpan<int>)[360, 400, 720, 1000])
            {
                world.View.ScreenSize = new(width, height);
                world.Step(0);
                if (text.IsCut)
                    cut.Add(world.View.ScreenSize);
            }
        }

        Assert.Empty(cut);
    }

    [Fact]
    public void A_text_does_not_end_with_a_line_of_a_single_short_word()
    {
        const string words = "The connection to the match was lost. You can join another one.";
        Open(new Label { Text = words, Fit = TextFit.Wrap, Width = 480 });
        var lines = world.View.Screen.Items.ToArray().Select(item => item.Text);
        Assert.Equal(["The connection to the match was lost. You can", "join another one."], lines);
    }

    [Fact]
    public void A_plain_text_shows_markup_as_it_is()
    {
        const string mark = "<color=#000000>";
        var name = Open(new Label { Text = mark });
        world.Step(0.1);
        Assert.Equal(0, name.Written.Size.X);

        name.SetPlain(mark);
        world.Step(0.1);
        Assert.Contains(world.View.Screen.Items.ToArray(), item => item.Text == mark);
    }

    [Fact]
    public void A_click_selects_its_button_first_and_is_hidden_from_the_match_below()
    {
        var button = Open(new Button { Width = 100, Height = 50 });
        var clicks = 0;
        button.Clicked.Subscribe(_ => clicks += button.IsSelected ? 1 : 100);
        Press(button.Area.Middle);

        Assert.False(world.Input.Pointer.Buttons.IsHeld(MouseButton.Left));
        Assert.Equal(InteractionState.Pressed, button.State);
        Assert.Equal(0, clicks);
        Release();
        Assert.Equal(1, clicks);

        Press(new(5, 5));
        Assert.True(world.Input.Pointer.Buttons.IsHeld(MouseButton.Left));
        Assert.Null(world.Selection.Selected);
    }

    [Fact]
    public void A_button_in_a_disabled_group_still_blocks_clicks_on_widgets_below()
    {
        var below = Open(new Button { Width = 100, Height = 50 });
        var above = Open(new Button { Width = 100, Height = 50 }, order: 1);
        above.Object.Parent!.Add(new WidgetGroup { IsInteractable = false });
        var clicks = 0;
        below.Clicked.Subscribe(_ => clicks++);
        above.Clicked.Subscribe(_ => clicks++);
        Press(above.Area.Middle);
        Release();

        Assert.Equal(0, clicks);
        Assert.Equal(InteractionState.Normal, above.State);
    }

    [Fact]
    public void Moving_widgets_are_clicked_where_they_are_drawn()
    {
        var button = Open(new Button { Width = 100, Height = 50 });
        var clicks = 0;
        button.Clicked.Subscribe(_ => clicks++);
        button.Shift = new(200, 0);
        button.Scale = 2;
        button.Turn = 90;
        world.Step(0.1);
        Press(button.Area.Middle + new Vector2(200, 90));
        Release();
        Press(button.Area.Middle);
        Release();

        Assert.Equal(1, clicks);
    }

    [Fact]
    public void Arrow_keys_select_the_nearest_control_in_their_direction_on_the_top_screen()
    {
        var names = new[] { "a", "b", "c", "d" };
        var grid = Open(new Column { Gap = 20, Anchor = At.TopLeft });
        var buttons = new Dictionary<string, Button>();
        for (var i = 0; i < names.Length; i += 2)
        {
            var row = grid.Add(new Row { Gap = 20 });
            foreach (var name in names[i..(i + 2)])
                buttons[name] = row.Add(new Button { Width = 100, Height = 50 }, name);
        }

        world.Step(0.1);
        var selected = new List<string?>();
        foreach (var step in new Vector2[] { new(1, 0), new(1, 0), new(0, -1), new(0, -1), new(-1, 0), new(0, 1) })
            selected.Add(Steer(step));

        Assert.Equal(["a", "b", "d", "d", "c", "a"], selected);

        var over = Open(new Button { Width = 100, Height = 50 }, order: 1);
        over.Outside!.CatchesPointer = true;
        world.Step(0.1);
        world.Selection.Select(null);
        Assert.Equal(over.Object.Name, Steer(new(0, 1)));
        Assert.Equal(over.Object.Name, Steer(new(0, 1)));

        var clicks = 0;
        over.Clicked.Subscribe(_ => clicks++);
        keys.IsSubmitPressed = true;
        world.Step(0.1);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void A_long_list_creates_only_visible_cells_and_scrolls_to_the_selection()
    {
        var made = 0;
        var list = Open(new ItemList<Button>
        {
            Width = 320,
            Height = 300,
            Cell = new(100, 100),
            Gap = 10,
            Make = into =>
            {
                made++;
                return into.Add(new Button());
            },
            Show = (cell, item) => cell.Object.Name = $"{item}",
        });
        list.Reset(1000);
        world.Step(0.1);
        Assert.Equal(new Area(list.Area.Low + new Vector2(110, 200), new(100, 100)), list.Find(1)!.Area);

        world.Selection.Select(list.Find(1)!.Object);
        for (var i = 0; i < 20; i++)
            Steer(new(0, -1));

        world.Step(1);
        Assert.Equal("61", world.Selection.Selected!.Name);
        Assert.True(list.Area.Contains(list.Find(61)!.Area.Middle));
        Assert.InRange(made, 9, 24);

        list.ScrollTo(500, 0.5f);
        world.Step(0.1);
        Assert.Equal(list.Area.Middle.Y, list.Find(500)!.Area.High.Y, 1f);
        Assert.Null(list.Find(61));

        list.Reset(2);
        world.Step(0.1);
        Assert.Equal(1, list.Fraction);
        Assert.Null(list.Find(500));
        Assert.Equal(2, list.Inside.Count);
    }

    [Fact]
    public void Dragging_a_list_does_not_click_its_buttons()
    {
        var scroll = Open(new Scroll { Width = 200, Height = 200 });
        var column = scroll.Add(new Column());
        var button = column.Add(new Button { Width = 200, Height = 1000 });
        var clicks = 0;
        button.Clicked.Subscribe(_ => clicks++);
        world.Step(0.1);
        Press(scroll.Area.Middle);
        world.Input.Pointer.MoveTo(world.Input.Pointer.Position + new Vector2(0, 80));
        world.Step(0.1);
        Release();

        Assert.Equal(0, clicks);
        Assert.InRange(scroll.Place, 79, 200);
    }

    [Fact]
    public void Only_one_toggle_of_a_group_is_on_and_it_stays_on()
    {
        var row = Open(new Row());
        var group = row.Object.Add(new ToggleGroup());
        var (one, two) = (row.Add(new Toggle { Group = group }), row.Add(new Toggle { Group = group }));
        world.Run(() =>
        {
            one.IsOn = true;
            two.IsOn = true;
            Assert.False(one.IsOn);
            two.Use();
            Assert.True(two.IsOn);
            group.MayAllBeOff = true;
            two.Use();
            Assert.False(two.IsOn);
        });
    }

    [Fact]
    public void Typing_does_not_move_the_character_and_a_gamepad_can_enter_text_too()
    {
        var input = Open(new TextInput { Width = 200, Height = 40, Letters = "0123456789", MostLetters = 4 });
        world.Selection.Select(input.Object);
        foreach (var letter in "1x2")
            world.Input.Type(letter);

        world.Input.Keyboard.Press(Key.W);
        world.Step(0.1);
        Assert.Equal("12", input.Text);
        Assert.False(world.Input.Keyboard.IsHeld(Key.W));
        world.Input.Keyboard.Release(Key.W);

        Steer(new(0, 1));
        Steer(new(0, 1));
        Assert.Equal("129", input.Text);
        Steer(new(-1, 0));
        Steer(new(0, -1));
        Assert.Equal("139", input.Text);

        world.Input.Keyboard.Press(Key.Backspace);
        world.Step(0.1);
        Assert.Equal("39", input.Text);
        world.Input.Keyboard.Release(Key.Backspace);

        world.Clipboard.Text = "7-7 7";
        world.Input.Keyboard.Press(Key.LeftControl);
        world.Input.Keyboard.Press(Key.V);
        world.Step(0.1);
        Assert.Equal("7739", input.Text);
    }

    [Fact]
    public void A_text_at_its_limit_never_ends_with_half_a_character()
    {
        var input = new TextInput { MostLetters = 4, Text = "abc😀" };
        Assert.Equal("abc", input.Text);
    }

    [Fact]
    public void A_dropdown_opens_above_everything_and_closes_with_a_choice_or_a_click_outside()
    {
        var dropdown = Open(new Dropdown
        {
            Width = 200,
            Height = 40,
            Options = ["Low", "High"],
            MakeOption = into =>
            {
                var button = into.Add(new Button { Height = 40 });
                button.Add(new Label());
                return button;
            },
        });
        var values = new List<int>();
        dropdown.Values.Subscribe(values.Add);
        world.Run(dropdown.Use);
        world.Step(0.1);
        Steer(new(0, -1));
        keys.IsSubmitPressed = true;
        world.Step(0.1);
        Assert.Equal([-1, 1], values);
        Assert.False(dropdown.IsOpen);
        Assert.True(dropdown.IsSelected);

        world.Run(dropdown.Use);
        world.Step(0.1);
        Press(new(5, 5));
        Release();
        Assert.False(dropdown.IsOpen);
        Assert.Equal([-1, 1], values);
    }

    private T Open<T>(T widget, int order = 0)
        where T : Widget
    {
        var root = world.Run(() => world.Place(new SceneObject("screen")).Add(new ScreenRoot { Order = order }));
        world.Run(() => root.Add(widget));
        world.Step(0.1);
        return widget;
    }

    private string? Steer(Vector2 direction)
    {
        keys.Direction = direction;
        world.Step(0.1);
        keys.Direction = default;
        world.Step(0.1);
        return world.Selection.Selected?.Name;
    }

    private void Press(Vector2 place)
    {
        world.Input.Pointer.MoveTo(place * world.View.Screen.Scale);
        world.Input.Pointer.Buttons.Press(MouseButton.Left);
        world.Step(0.1);
    }

    private void Release()
    {
        world.Input.Pointer.Buttons.Release(MouseButton.Left);
        world.Step(0.1);
    }

    private sealed class TestKeys : ISelectionKeys
    {
        public TestKeys(World world) => world.LateUpdates.Add(_ => IsSubmitPressed = IsCancelPressed = false);

        public Vector2 Direction { get; set; }

        public bool IsSubmitPressed { get; set; }

        public bool IsCancelPressed { get; set; }

        public void TakeDirection()
        {
        }

        public void TakeSubmit()
        {
        }

        public void TakeCancel()
        {
        }
    }
}
