using Borvane.Game.Abilities;
using Borvane.Game.Combat;

namespace Borvane.Game.Character;

/// <summary>
/// Reads the controls once per frame, before its ticks, so that a shot is fired in the frame of its input. Actions are kept until
/// a tick has used them.
/// </summary>
public sealed partial class PlayerInput
{
    private const int SLOT_1 = 1;
    private const int SLOT_2 = 2;

    private readonly CompositeDisposable disposables = [];
    private ActionMap<InputAction>? controls;
    private bool canResetInput;
    private bool shouldReload;
    private double nextScroll;

    /// <summary>Minimum seconds between two changes of slot with the mouse wheel.</summary>
    public float ThrottleScrollSeconds { get; init; } = 1;

    /// <summary>Seconds for which the aim assist button has to be held before it helps a held trigger.</summary>
    public float TimeToHoldToAimAssist { get; init; } = 0.3f;

    private ButtonSet<InputAction> Buttons => controls!.Buttons;

    protected override void Enabled()
    {
        if (!ServiceLocator.TryResolve(out controls))
            return;

        World.Ticks.Receiving.Listen(this, disposables, _ => Poll());
        AimControl = AimControl.TargetSelect;
        if (ServiceLocator.TryResolve<InputModel>(out var model))
        {
            model.IsControllerActive
                .CombineLatest(model.IsMouseFiringEnabled, (byStick, byMouse) => byStick || !byMouse)
                .Listen(this, disposables, isDirectional => AimControl = isDirectional ? AimControl.Directional : AimControl.TargetSelect);
        }

        playerEntity.WeaponManager.ShouldReload.Listen(this, disposables, isEmpty => shouldReload |= isEmpty);
    }

    protected override void Disabled() => LetGo();

    private void LetGo()
    {
        disposables.Clear();
        controls = null;
        shouldReload = false;
        canResetInput = false;
    }

    private void Poll()
    {
        if (canResetInput)
            ResetInputImmediate();

        canResetInput = false;
        ReadAim();
        ReadTrigger();
        if (Buttons.IsHeld(InputAction.Reload) || shouldReload)
            CharacterActions |= CharacterActions.Reload;

        shouldReload = false;
        if (playerEntity.IsStunned.Value)
            return;

        ReadAbility(AbilityType.HeroAbility, InputAction.Hero_Ability, CharacterActions.HeroAbility);
        ReadAbility(AbilityType.SupportAbility, InputAction.Support_Ability, CharacterActions.SupportAbility);
        ReadAbility(AbilityType.GadgetAbility, InputAction.Gadget_Ability, CharacterActions.GadgetAbility);
        ReadSlot();
    }

    private void ReadAim()
    {
        var isAiming = Buttons.IsHeld(InputAction.Aim);
        if (!isAiming && !Buttons.IsHeld(InputAction.Aim_Assist))
            return;

        if (isAiming)
            CharacterActions |= CharacterActions.Aim;

        rawAimInput = isAiming ? new(controls![InputAction.Aim_X], controls[InputAction.Aim_Y]) : Vector2.Zero;
        AimAbilityType = Buttons.IsHeld(InputAction.Shoot) ? AimAbilityType.WeaponAbility
            : Buttons.IsHeld(InputAction.Hero_Ability) ? AimAbilityType.HeroAbility
            : Buttons.IsHeld(InputAction.Gadget_Ability) ? AimAbilityType.GadgetAbility
            : AimAbilityType;
    }

    private void ReadTrigger()
    {
        var shoot = Buttons[InputAction.Shoot];
        if (AimControl == AimControl.TargetSelect)
        {
            if (shoot.IsHeld)
                CharacterActions |= CharacterActions.Attack;

            return;
        }

        if (Buttons.IsHeld(InputAction.Cancel_Aim))
            CharacterActions |= CharacterActions.CancelAim;

        if (playerEntity.WeaponManager.WeaponAbility.Value is not { } weapon)
            return;

        var assist = Buttons[InputAction.Aim_Assist];
        if (shoot.IsReleased)
        {
            if (assist.WasHeld)
                CharacterActions |= CharacterActions.Attack | CharacterActions.AimAssist;
            else if (!IsCancellingAim)
                CharacterActions |= CharacterActions.Attack;
        }
        else if (shoot.IsHeld)
        {
            var isAssisted = assist.IsHeld && assist.SecondsHeld >= TimeToHoldToAimAssist;
            if (isAssisted)
                CharacterActions |= CharacterActions.AimAssist;

            // Other weapons fire when the trigger is released.
            if (weapon.JoystickControlActivationType == ActivationType.OnButtonHold && (IsAiming || (isAssisted && !IsCancellingAim)))
                CharacterActions |= CharacterActions.Attack;
        }
    }

    private void ReadAbility(AbilityType slot, InputAction action, CharacterActions asked)
    {
        if (playerEntity.AbilityManager.GetAbilitySpec(slot)?.Value is not { Ability: var ability })
            return;

        var button = Buttons[action];
        var assist = Buttons[InputAction.Aim_Assist];
        var rule = AimControl == AimControl.TargetSelect ? ability.MouseControlActivationType : ability.JoystickControlActivationType;
        switch (rule)
        {
            case ActivationType.OnButtonHold:
                if (button.IsHeld)
                    CharacterActions |= asked | (assist.IsHeld || assist.WasHeld ? CharacterActions.AimAssist : 0);

                break;
            case ActivationType.OnButtonDown:
                if (button.IsPressed)
                    CharacterActions |= asked;

                break;
            case ActivationType.OnButtonUp:
                if (button.IsReleased && (assist.WasHeld || !IsCancellingAim))
                    CharacterActions |= asked | (assist.WasHeld ? CharacterActions.AimAssist : 0);
                else if (button.IsHeld && assist.IsHeld)
                    CharacterActions |= CharacterActions.AimAssist;

                break;
            default:
                Log.Warning($"Unhandled input activation type {rule}", this);
                break;
        }
    }

    private void ReadSlot()
    {
        if (Buttons.IsHeld(InputAction.SelectSlot1))
            Select(SLOT_1);
        else if (Buttons.IsHeld(InputAction.SelectSlot2))
            Select(SLOT_2);

        var inventory = playerEntity.CharacterInventory;
        // The server asks for a change of slot only once, so it is kept until the character can change.
        if (inventory.ClientSwapSlot != -1 && inventory.CanSwapToSlot(inventory.ClientSwapSlot))
        {
            Select(inventory.ClientSwapSlot);
            inventory.ClientSwapSlot = -1;
        }

        if (Buttons.IsHeld(InputAction.MouseWheelUp))
            Scroll(ScrollWheelInput.ScrollUp);

        if (Buttons.IsHeld(InputAction.MouseWheelDown))
            Scroll(ScrollWheelInput.ScrollDown);
    }

    private void Scroll(ScrollWheelInput wheel)
    {
        if (World.Clock.Time < nextScroll)
            return;

        nextScroll = World.Clock.Time + ThrottleScrollSeconds;
        var slot = playerEntity.CharacterInventory.CurrentSelectedSlotIndex.Value;
        var count = playerEntity.CharacterInventory.GetTotalInventorySlot();
        Select(wheel switch
        {
            ScrollWheelInput.ScrollUp => slot % count + 1,
            ScrollWheelInput.ScrollDown => (count + slot - 2) % count + 1,
            _ => throw new ArgumentOutOfRangeException(nameof(wheel), wheel, null),
        });
    }

    private void Select(int slot)
    {
        selectedSlotIndex.SetValueAndForceNotify(slot);
        CharacterActions |= CharacterActions.IsSwapping;
    }
}
