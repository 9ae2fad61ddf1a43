using Borvane.Game.Character;

namespace Borvane.Client.Match.Touch;

/// <summary>
/// The touch button of one ability. After a tap the game chooses the direction. Pushing the stick aims by hand: the ability is
/// used when the finger is lifted, unless the stick is back in the middle.
/// </summary>
public sealed class TouchControlAbilityHandler : Component
{
    private const float DeadZone = 0.3f;

    private OnScreenButton button;
    private bool isPressed;
    private bool isAiming;
    private bool aimTriggered;

    public required TouchControlAbilityType AbilityType { get; init; }

    private ButtonSet<OnScreenButton> Buttons => World.Input.OnScreen.Buttons;

    protected override void Created()
    {
        button = AbilityType switch
        {
            TouchControlAbilityType.WeaponAbility => OnScreenButton.Fire_1,
            TouchControlAbilityType.HeroAbility => OnScreenButton.Fire_2,
            TouchControlAbilityType.SupportAbility or TouchControlAbilityType.GadgetAbility => OnScreenButton.Fire_3,
            _ => throw new ArgumentOutOfRangeException(nameof(AbilityType), AbilityType, "No on-screen button activates this type of ability."),
        };
        var control = Get<TouchControl>()!;
        control.State.Listen(this, OnStateTransition);
        control.Stick.Listen(this, OnStickMoved);
    }

    private void OnStateTransition(InteractionState state)
    {
        var wasPressed = isPressed;
        isPressed = state == InteractionState.Pressed;

        // All abilities share the buttons that are set below, so one that is only hovered over must not change them.
        if (isPressed == wasPressed)
            return;

        Buttons.Set(button, isPressed);
        Buttons.Set(OnScreenButton.Aim, false);
        Buttons.Set(OnScreenButton.Aim_Assist, isPressed);
        if (aimTriggered && !isAiming)
        {
            // Held for one frame: the one in which the ability's button is released.
            Buttons.Press(OnScreenButton.Cancel_Fire);
            Buttons.Release(OnScreenButton.Cancel_Fire);
        }

        aimTriggered = false;
    }

    private void OnStickMoved(Vector2 stick)
    {
        var isInside = MathF.Abs(stick.X) <= DeadZone && MathF.Abs(stick.Y) <= DeadZone;
        isAiming = isPressed && !isInside;
        aimTriggered |= isAiming;
        Buttons.Set(OnScreenButton.Aim, isAiming);
        Buttons.Set(OnScreenButton.Aim_Assist, isPressed && !aimTriggered);
    }
}
