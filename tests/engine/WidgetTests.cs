using Borvane.Engine;

namespace Borvane.Tests.Engine;

public sealed class WidgetTests : IDisposable
{
    private readonly World world = new();

    public void Dispose() => world.Dispose();

    [Fact]
    public void A_row_gives_what_is_left_to_those_that_take_a_share()
    {
        var row = Open(new Row { Width = 500, Height = 100, Gap = 10, Padding = 20, Anchor = At.BottomLeft });
        var narrow = row.Add(new Stack { Width = 100, Height = 30, Anchor = At.Top });
        var one = row.Add(new Stack { Width = Length.Fill, Height = Length.Fill });
        var two = row.Add(new Stack { Width = Length.Share(2), Height = 10 });
        world.Step(0.1);

        Assert.Equal(new Area(new(20, 50), new(100, 30)), narrow.Area);
        Assert.Equal(new Area(new(130, 20), new(340f / 3, 60)), one.Area, (a, b) => Vector2.Distance(a.Low, b.Low) < 1 && Vector2.Distance(a.Size, b.Size) < 1);
        Assert.Equal(480, two.Area.High.X, 1f);
        Assert.Equal(50, two.Area.Middle.Y, 1f);
    }

    [Fact]
    public void A_click_selects_a_button_before_it_arrives_and_the_match_below_hears_nothing()
    {
        var button = Open(new Button { Width = 100, Height = 50 });
        var heard = 0;
        button.Clicked.Subscribe(_ => heard += button.IsSelected ? 1 : 100);
        Press(button.Area.Middle);

        Assert.False(world.Input.Pointer.Buttons.IsHeld(MouseButton.Left));
        Assert.Equal(InteractionState.Pressed, button.State);
        Assert.Equal(0, heard);
        world.Input.Pointer.Buttons.Release(MouseButton.Left);
        world.Step(0.1);
        Assert.Equal(1, heard);

        Press(new(5, 5));
        Assert.True(world.Input.Pointer.Buttons.IsHeld(MouseButton.Left));
        Assert.Null(world.Selection.Selected);
    }

    [Fact]
    public void A_button_in_a_group_that_does_not_react_still_keeps_the_click_from_what_lies_below()
    {
        var below = Open(new Button { Width = 100, Height = 50 });
        var above = Open(new Button { Width = 100, Height = 50 }, order: 1);
        above.Object.Parent!.Add(new WidgetGroup { IsInteractable = false });
        var heard = 0;
        below.Clicked.Subscribe(_ => heard++);
        above.Clicked.Subscribe(_ => heard++);
        Press(above.Area.Middle);
        world.Input.Pointer.Buttons.Release(MouseButton.Left);
        world.Step(0.1);

        Assert.Equal(0, heard);
        Assert.Equal(InteractionState.Disabled, above.State);
    }

    private T Open<T>(T widget, int order = 0)
        where T : Widget
    {
        var root = world.Run(() => world.Place(new SceneObject("screen")).Add(new ScreenRoot { Order = order }));
        world.Run(() => root.Add(widget));
        world.Step(0.1);
        return widget;
    }

    private void Press(Vector2 place)
    {
        world.Input.Pointer.MoveTo(place * world.View.Screen.Scale);
        world.Input.Pointer.Buttons.Press(MouseButton.Left);
        world.Step(0.1);
    }
}
