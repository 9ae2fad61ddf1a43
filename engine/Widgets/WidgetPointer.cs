namespace Borvane.Engine;

/// <summary>Tells widgets what the pointer does on them, and keeps from the match what was meant for them.</summary>
internal sealed class WidgetPointer
{
    private readonly World world;
    private Widget? hovered;
    private Widget? pressed;

    public WidgetPointer(World world)
    {
        this.world = world;
        world.Input.Offered.Add(_ => Follow(), this);
    }

    private void Follow()
    {
        var pointer = world.Input.Pointer;
        var place = world.View.Screen.Pointer;
        var found = pointer.IsShown ? world.Screens.Find(place) : null;
        Hover(found);
        if (pointer.Buttons.IsPressed(MouseButton.Left))
            Press(found, place);
        else if (pressed is not null)
            Hold(found, place);

        if (pointer.Wheel == Vector2.Zero)
            return;

        for (var widget = found; widget is not null; widget = widget.Outside)
        {
            if (!widget.Wheel(pointer.Wheel))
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
        last?.Hover(false);
        found?.Hover(true);
    }

    private void Press(Widget? found, Vector2 place)
    {
        // Whoever presses beside everything leaves what he had selected.
        if (found is null)
        {
            world.Selection.Select(null);
            return;
        }

        pressed = found;
        world.Input.Pointer.Buttons.Take(MouseButton.Left);
        found.Press(place);
    }

    private void Hold(Widget? found, Vector2 place)
    {
        if (world.Input.Pointer.Motion != Vector2.Zero)
            pressed!.Drag(place);

        if (world.Input.Pointer.Buttons.IsTaken(MouseButton.Left))
            return;

        var released = pressed!;
        pressed = null;
        released.Release(released == found);
    }
}
