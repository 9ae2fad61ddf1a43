using Borvane.Engine;

namespace Borvane.Tests.Engine;

public sealed class InputTests
{
    [Fact]
    public void A_key_tapped_between_two_frames_is_pressed_for_one_frame()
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

    /// <summary>
    /// Whether a button was down before and after a frame, how often it was pressed in between, and its state in each of the next
    /// frames: X for down.
    /// </summary>
    [Theory]
    [InlineData(false, false, 1, "X-")]
    [InlineData(false, true, 1, "XX")]
    [InlineData(false, false, 2, "X-X-")]
    [InlineData(false, true, 2, "X-XX")]
    [InlineData(true, false, 1, "-X-")]
    [InlineData(true, true, 1, "-XX")]
    [InlineData(true, true, 0, "XX")]
    [InlineData(true, false, 0, "--")]
    [InlineData(false, false, 9, "X-X--")]
    public void No_press_is_lost_at_low_frame_rates(bool wasDown, bool isDown, int presses, string seen)
    {
        using var world = new World();
        var buttons = world.Input.Pointer.Buttons;
        buttons.Set(MouseButton.Left, wasDown);
        world.Step(0.1);

        buttons.Set(MouseButton.Left, isDown, presses);
        Assert.Equal(seen, string.Concat(seen.Select(_ =>
        {
            world.Step(0.1);
            buttons.Set(MouseButton.Left, isDown, 0);
            return buttons.IsHeld(MouseButton.Left) ? 'X' : '-';
        })));
    }

    [Fact]
    public void A_held_button_reports_for_how_many_seconds_it_was_held()
    {
        using var world = new World();
        var buttons = world.Input.Pointer.Buttons;
        buttons.Press(MouseButton.Left);

        for (var i = 0; i < 4; i++)
            world.Step(0.25);

        Assert.Equal(new ButtonState(true, true, 0.75f), buttons[MouseButton.Left]);
        Assert.True(buttons.IsAnyHeld && !buttons.IsAnyPressed);
    }

    [Fact]
    public void The_axis_of_an_action_is_the_sum_of_all_its_controls()
    {
        using var world = new World();
        var keys = world.Input.Keyboard;
        var gamepad = world.Input.Gamepads[1];
        var actions = new ActionMap<Act>(world.Input, new Bindings
        {
            Keyboard = [new() { Action = Act.Turn, Control = Key.D }, new() { Action = Act.Turn, Control = Key.A, Scale = -1 }],
            Mouse = [new() { Action = Act.Scroll, Control = MouseControl.WheelDown }],
            Sticks = [new() { Action = Act.Turn, Control = GamepadAxis.LeftX }, new() { Action = Act.Lean, Control = GamepadAxis.LeftY }],
        });

        keys.Press(Key.A);
        world.Step(0.1);
        Assert.Equal((-1f, true, InputDevice.Keyboard), (actions[Act.Turn], actions.Buttons.IsPressed(Act.Turn), actions.LastActive.Value));

        keys.Press(Key.D);
        world.Step(0.1);
        Assert.Equal((0f, 0.1f), (actions[Act.Turn], actions.Buttons[Act.Turn].SecondsHeld));

        // The dead zone depends on the whole stick: a small deflection of one axis counts while the other is pushed, but not at
        // rest.
        keys.ReleaseAll();
        gamepad.IsConnected = true;
        gamepad[GamepadAxis.LeftX] = 0.9f;
        gamepad[GamepadAxis.LeftY] = 0.05f;
        world.Step(0.1);
        Assert.Equal((0.9f, 0.05f, InputDevice.Gamepad), (actions[Act.Turn], actions[Act.Lean], actions.LastActive.Value));

        // When the window loses focus, the character stops.
        world.Input.ReleaseAll();
        world.Step(0.1);
        Assert.Equal((0f, true), (actions[Act.Turn], actions.Buttons.IsReleased(Act.Turn)));

        gamepad[GamepadAxis.LeftX] = 0.9f;
        world.Step(0.1);

        gamepad[GamepadAxis.LeftX] = 0.1f;
        world.Input.Pointer.Turn(new(0, -1));
        world.Step(0.1);
        Assert.Equal((0f, 0f, true, true), (actions[Act.Turn], actions[Act.Lean], actions.Buttons.IsReleased(Act.Turn), actions.Buttons.IsPressed(Act.Scroll)));
    }

    [Fact]
    public void A_listener_that_throws_affects_neither_the_frame_nor_other_listeners()
    {
        using var world = new World();
        var errors = new List<object?>();
        world.Log.Written += line => errors.Add(line.About);
        var (broken, working) = world.Run(() => (Add(), Add()));
        broken.State.Subscribe(state => _ = state == InteractionState.Pressed ? throw new InvalidOperationException("broken") : state);

        world.Input.Pointer.Buttons.Press(MouseButton.Left);
        world.Step(0.1);

        Assert.Equal(InteractionState.Pressed, working.State.Value);
        Assert.Equal([broken], errors);

        TouchControl Add() => world.Place(new SceneObject("control")).Add(new TouchControl());
    }

    [Fact]
    public void A_control_on_the_screen_follows_the_finger_that_pressed_it()
    {
        using var world = new World();
        var actions = new ActionMap<Act>(world.Input, new Bindings
        {
            Mouse = [new() { Action = Act.Scroll, Control = MouseControl.Left }],
            OnScreenSticks = [new() { Action = Act.Turn, Control = OnScreenAxis.Left_Horizontal }],
        })
        {
            ReadsMouse = false,
        };
        var (control, other) = world.Run(() => (Add(new(100, 100)), Add(new(300, 100))));
        (float X, bool IsDown, InteractionState State, float Stick)[] steps =
        [
            (140, true, InteractionState.Pressed, 0),
            (165, true, InteractionState.Pressed, 0.5f),
            (300, true, InteractionState.Pressed, 1),
            (100, false, InteractionState.Normal, 0),
            (100, false, InteractionState.Highlighted, 0),

            // A touch that started outside of the control doesn't press it.
            (200, true, InteractionState.Normal, 0),
            (100, true, InteractionState.Normal, 0),
            (100, false, InteractionState.Normal, 0),
            (110, true, InteractionState.Pressed, 0),
            (60, true, InteractionState.Pressed, -1),
        ];
        foreach (var step in steps)
        {
            world.Input.Pointer.MoveTo(new(step.X, 100));
            world.Input.Pointer.Buttons.Set(MouseButton.Left, step.IsDown);
            world.Step(0.1);
            Assert.Equal((step.State, new(step.Stick, 0), step.Stick), (control.State.Value, control.Stick.Value, actions[Act.Turn]));
            Assert.Equal((InteractionState.Normal, false), (other.State.Value, actions.Buttons.IsHeld(Act.Scroll)));
        }

        world.Run(() => control.IsEnabled = false);
        world.Step(0.1);
        Assert.Equal((InteractionState.Disabled, 0f), (control.State.Value, actions[Act.Turn]));

        TouchControl Add(Vector2 place) =>
            world.Place(new SceneObject("control")).Add(new TouchControl { Place = place, Axes = (OnScreenAxis.Left_Horizontal, OnScreenAxis.Left_Vertical) });
    }

    [Fact]
    public void Each_finger_holds_its_own_control()
    {
        using var world = new World();
        var (run, fire) = world.Run(() => (Add(new(100, 100)), Add(new(600, 100))));
        var (thumb, finger) = (world.Input.Touches[3], world.Input.Touches[0]);
        Put(thumb, 100, true);
        Put(finger, 610, true);
        world.Step(0.1);
        Put(thumb, 150, true);
        world.Step(0.1);
        Assert.Equal((new(1, 0), Vector2.Zero), (run.Stick.Value, fire.Stick.Value));
        Assert.Equal((InteractionState.Pressed, InteractionState.Pressed), (run.State.Value, fire.State.Value));

        Put(finger, 610, false);
        world.Step(0.1);
        Assert.Equal((InteractionState.Pressed, InteractionState.Normal), (run.State.Value, fire.State.Value));

        TouchControl Add(Vector2 place) => world.Place(new SceneObject("control")).Add(new TouchControl { Place = place });

        static void Put(Pointer finger, float x, bool isDown)
        {
            finger.MoveTo(new(x, 100));
            finger.Buttons.Set(MouseButton.Left, isDown);
        }
    }

    private enum Act
    {
        Turn,
        Lean,
        Scroll,
    }

    private sealed class Bindings : ActionBindings<Act>;
}
