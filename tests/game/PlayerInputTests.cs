using Borvane.Engine;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using static Borvane.Engine.GamepadButton;
using Actions = Borvane.Game.Character.CharacterActions;

namespace Borvane.Tests.Game;

public sealed class PlayerInputTests
{
    // Open ground in the middle of the village.
    private static readonly Vector3 Here = new(0, 0, -26);

    [Fact]
    public void Keys_and_mouse_move_aim_fire_reload_and_change_the_weapon()
    {
        using var match = new GameMatch();
        var own = match.Play(0);
        match.Place(own, Here);
        match.Run(2);
        var input = match.Clients[0].Input;
        var camera = match.Clients[0].View.MainCamera!;

        input.Keyboard.Press(Key.W);
        match.Run(0.5);
        input.Keyboard.Release(Key.W);
        match.Run(0.1);
        Assert.True(own.Position.Z > Here.Z + 1.5f && MathF.Abs(own.Position.X - Here.X) < 0.01f, $"The character ran to {own.Position}.");

        // The shot flies to the point that is seen under the pointer at the height of the muzzle.
        var target = own.Position + new Vector3(5, own.AbilitySystemCharacter.AbilityPosition.Y, -2);
        var seen = camera.WorldToScreen(target);
        input.Pointer.MoveTo(new(seen.X, seen.Y));
        match.Run(0.1);
        Assert.True(Vector3.Distance(target, own.PlayerInput.GetAttackPosition()) < 0.02f);
        Assert.True(Vector3.Distance(new Vector3(5, 0, -2).Unit(), own.Object.Forward) < 0.01f);

        var full = own.CurrentAmmo.Value;
        input.Pointer.Buttons.Press(MouseButton.Left);
        match.Run(0.1);
        input.Pointer.Buttons.Release(MouseButton.Left);
        match.Run(0.3);
        Assert.Equal(full - 1, own.CurrentAmmo.Value);

        input.Keyboard.Press(Key.R);
        match.Run(0.1);
        input.Keyboard.Release(Key.R);
        match.Run(0.2);
        Assert.True(own.IsReloading.Value);

        var shotgun = match.Server.Assets.Get<WeaponAbilityScriptableObject>("shotgun_semiauto_normal");
        match.Server.Run(() => match.OnServer(own).CharacterInventory.OnPickupWeapon(shotgun));
        match.Run(1);
        foreach (var (key, slot) in new[] { (Key.D1, 1), (Key.D2, 2) })
        {
            input.Keyboard.Press(key);
            match.Run(0.1);
            input.Keyboard.Release(key);
            match.Run(1);
            Assert.Equal(slot, own.CharacterInventory.CurrentSelectedSlotIndex.Value);
        }

        input.Gamepads[0].IsConnected = true;
        foreach (var (button, slot) in new[] { (Left, 1), (Right, 2) })
        {
            input.Gamepads[0].Buttons.Press(button);
            match.Run(0.1);
            input.Gamepads[0].Buttons.Release(button);
            match.Run(1);
            Assert.Equal(slot, own.CharacterInventory.CurrentSelectedSlotIndex.Value);
        }

        // From the last slot the wheel changes to the first. Turning it again shortly after is ignored.
        input.Pointer.Turn(new(0, 1));
        match.Run(0.3);
        input.Pointer.Turn(new(0, 1));
        match.Run(0.3);
        Assert.Equal(1, own.CharacterInventory.CurrentSelectedSlotIndex.Value);
        Assert.Empty(match.Errors);
    }

    public static TheoryData<string, GamepadButton[], bool, GamepadButton[], Actions> Triggers => new()
    {
        { "a pistol does not fire while the trigger is held", [], true, [RightTrigger], Actions.Aim },
        { "it fires when the trigger is released", [RightTrigger], true, [], Actions.Aim | Actions.Attack },
        { "it does not fire after the aim was cancelled", [RightTrigger], false, [East], Actions.CancelAim },
        { "with aim assist it fires although the aim was cancelled", [RightTrigger, LeftTrigger], false, [East], Actions.CancelAim | Actions.Attack | Actions.AimAssist },
        { "aim assist works after its button was held for a while", [RightTrigger, LeftTrigger], false, [RightTrigger, LeftTrigger], Actions.AimAssist },
    };

    [Theory]
    [MemberData(nameof(Triggers))]
    public void A_gamepad_fires_when_the_trigger_is_released(string rule, GamepadButton[] before, bool aims, GamepadButton[] then, Actions expected)
    {
        using var match = new GameMatch();
        var own = match.Play(0);
        match.Run(2);
        var gamepad = match.Clients[0].Input.Gamepads[0];
        gamepad.IsConnected = true;
        Hold(before);
        match.Run(0.5);

        Hold(then);
        gamepad[GamepadAxis.RightX] = aims ? 1 : 0;
        var seen = Actions.None;
        for (var frame = 0; frame < 3; frame++)
        {
            match.Step();
            seen |= own.PlayerInput.CharacterActions;
        }

        Assert.True(own.PlayerInput.AimControl == AimControl.Directional);
        Assert.True(expected == seen, $"{rule}: {seen} instead of {expected}");

        void Hold(GamepadButton[] buttons)
        {
            foreach (var button in Enum.GetValues<GamepadButton>())
                gamepad.Buttons.Set(button, buttons.Contains(button));
        }
    }
}
