namespace Borvane.Client.Av;

/// <summary>Plays a sound when the player uses a control, and when keys move the selection.</summary>
public sealed class InterfaceSounds : Component
{
    private SceneObject? selected;

    protected override void Created()
    {
        Object.OutlivesScene = true;
        World.Selection.Used += Answer;
    }

    protected override void Update()
    {
        var present = World.Selection.Selected;
        if (present != selected && present is not null && selected is not null && !World.Input.Pointer.Buttons.IsHeld(MouseButton.Left))
            Cue.Hover.Play();

        selected = present;
    }

    protected override void Destroyed() => World.Selection.Used -= Answer;

    private static void Answer(Control control)
    {
        // Sliders and text fields show what the player does, which is enough.
        if (control is Toggle)
            Cue.Tab.Play();
        else if (control is Button or Dropdown)
            Cue.Click.Play();
    }
}
