namespace Borvane.Engine;

/// <summary>Tells widgets what the pointer does on them, and hides from the match what was meant for them.</summary>
internal sealed class WidgetPointer(World world)
{
    /// <summary>Pixels of a drag after which a press scrolls, and is no click any more.</summary>
    private const float PullFrom = 12;

    private Widget? hovered;
    private Widget? pressed;
    private Scroll? pulled;
    private Vector2 pressedAt;

    public void Follow()
    {
        var pointer = world.Input.Pointer;
        var place = world.View.Screen.Pointer;
        var found = pointer.IsShown ? world.Screens.Find(place) : null;
        Hover(found);
        if (pointer.Buttons.IsPressed(MouseButton.Left))
            Press(found, place);
        else if (pressed is not null || pulled is not null)
            Hold(found, place);

        if (pointer.Wheel == Vector2.Zero)
            return;

        for (var widget = found; widget is not null; widget = widget.Outside)
        {
            if (widget is not Scroll scroll || !scroll.Roll(pointer.Wheel))
                continue;

            pointer.TakeWheel();
            break;
        }
    }

    private void Hover(Widget? found)
    {
        if (found == hovered)
            return;

        var last = hovered;
        hovered = found;
        last?.IsHovered = false;
        found?.IsHovered = true;
    }

    private void Press(Widget? found, Vector2 place)
    {
        // A press outside of all controls clears the selection.
        if (found is null)
        {
            world.Selection.Select(null);
            return;
        }

        pressed = found;
        pressedAt = place;
        world.Input.Pointer.Buttons.Take(MouseButton.Left);
        found.Press(place);
    }

    private void Hold(Widget? found, Vector2 place)
    {
        var motion = world.Input.Pointer.Motion / world.View.Screen.Scale;
        if (pressed is { KeepsPull: false } && FindPulled(place) is { } scroll)
        {
            var left = pressed;
            pressed = null;
            pulled = scroll;
            left.Release(false);
        }

        pulled?.Pull(motion);
        if (motion != Vector2.Zero)
            pressed?.Drag(place);

        if (world.Input.Pointer.Buttons.IsTaken(MouseButton.Left))
            return;

        var released = pressed;
        pressed = null;
        pulled?.LetGo();
        pulled = null;
        released?.Release(released == found);
    }

    private Scroll? FindPulled(Vector2 place)
    {
        var way = place - pressedAt;
        for (var widget = pressed; widget is not null; widget = widget.Outside)
        {
            if (widget is Scroll { CanScroll: true } scroll && MathF.Abs(way[scroll.Along]) > PullFrom)
                return scroll;
        }

        return null;
    }
}
