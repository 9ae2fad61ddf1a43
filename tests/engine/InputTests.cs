using Borvane.Engine;

namespace Borvane.Tests.Engine;

public sealed class InputTests
{
    [Fact]
    public void A_tap_between_two_frames_is_pressed_for_one()
    {
        using var world = new World();
        var keys = world.Input.Keyboard;

        keys.Press(Key.F);
        keys.Release(Key.F);
        world.Step(0.1);
        Assert.True(keys.IsPressed(Key.F));

        world.Step(0.1);
        Assert.True(keys.IsReleased(Key.F));

        world.Step(0.1);
        Assert.Equal(default, keys[Key.F]);
    }

    [Fact]
    public void A_held_button_counts_its_seconds()
    {
        using var world = new World();
        var buttons = world.Input.Pointer.Buttons;
        buttons.Press(MouseButton.Left);

        for (var i = 0; i < 4; i++)
            world.Step(0.25);

        Assert.Equal(new ButtonState(true, true, 0.75f), buttons[MouseButton.Left]);
        Assert.True(buttons.IsAnyHeld && !buttons.IsAnyPressed);
    }
}
