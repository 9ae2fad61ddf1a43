namespace Borvane.Client.Lobby;

/// <summary>Quits the game when the player goes back twice where there is nothing to go back to.</summary>
/// <param name="hint">Shown after the first time; tells the player to go back once more.</param>
public sealed class BackButtonHandler(Widget hint) : Component
{
    private const float DOUBLE_PRESS_DURATION = 2;

    private float left;

    public void Press()
    {
        if (left > 0)
            World.Quit();

        left = DOUBLE_PRESS_DURATION;
    }

    protected override void Update()
    {
        // A click in between cancels it.
        left = World.Input.Pointer.Buttons.IsAnyPressed ? 0 : left - World.Clock.Delta;
        hint.Object.IsActive = left > 0;
    }
}
