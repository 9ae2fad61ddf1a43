namespace Borvane.Client.Match.Hud;

/// <summary>Passes the presses of a touch button on to the on-screen controller.</summary>
public sealed class TouchControlButtonHandler : Component
{
    private bool isPressed;

    public required OnScreenButton ButtonType { get; init; }

    public void OnStateTransition(InteractionState state)
    {
        Log.Info($"On State Transition: {state}");
        isPressed = state == InteractionState.Pressed;
        World.Input.OnScreen.Buttons.Set(ButtonType, isPressed);
    }

    protected override void Created() => Get<TouchControl>()!.State.Skip(1).Listen(this, OnStateTransition);
}
