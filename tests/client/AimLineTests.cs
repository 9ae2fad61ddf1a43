using Borvane.Client.Match.Aim;
using Borvane.Engine;
using Borvane.Game.Character;
using Borvane.Game.Combat;

namespace Borvane.Tests.Client;

public sealed class AimLineTests
{
    [Fact]
    public void Holding_the_ability_button_of_a_gamepad_shows_the_range_of_the_ability()
    {
        using var match = new GameMatch();
        var player = match.Play(0);
        var client = match.Clients[0];
        var gamepad = client.Input.Gamepads[0];
        gamepad.IsConnected = true;
        gamepad[GamepadAxis.RightX] = 1;
        match.Run(2);
        var mark = client.Run(() => client.Scenes.FindComponent<AimLine>()!.Get<GroundMark>()!);
        var shot = mark.Radius;

        gamepad.Buttons.Press(GamepadButton.RightShoulder);
        match.Run(0.2);
        var move = (MovementAbilitySpec)player.AbilityManager.GetAbilitySpec(AbilityType.HeroAbility)!.Value!;
        Assert.Equal(move.AimDistance, mark.Radius);

        gamepad.Buttons.Release(GamepadButton.RightShoulder);
        match.Run(0.2);
        Assert.Equal(shot, mark.Radius);
    }

    [Fact]
    public void The_aim_line_is_red_while_the_weapon_can_not_fire_and_hidden_while_a_gamepad_does_not_aim()
    {
        using var match = new GameMatch();
        var player = match.Play(0);
        match.Run(2);
        var client = match.Clients[0];
        var mark = client.Run(() => client.Scenes.FindComponent<AimLine>()!.Get<GroundMark>()!);
        bool IsRed() => mark.Edge.B < 0x80;

        Assert.False(IsRed());
        client.Input.Pointer.Buttons.Press(MouseButton.Left);
        match.RunUntil(() => player.CurrentAmmo.Value < player.MaxAmmo.Value);
        Assert.Equal(player.WeaponManager.WeaponAbility.Value!.FiringType == FiringType.SemiAutomatic, IsRed());
        client.Input.Pointer.Buttons.Release(MouseButton.Left);
        match.Run(1);
        Assert.False(IsRed());

        var gamepad = client.Input.Gamepads[0];
        gamepad.IsConnected = true;
        gamepad[GamepadAxis.RightX] = 1;
        match.Run(0.2);
        Assert.True(mark.IsEnabled);
        gamepad[GamepadAxis.RightX] = 0;
        match.Run(0.2);
        Assert.False(mark.IsEnabled);
    }

    [Fact]
    public void The_aim_line_is_as_wide_as_the_spread_of_the_next_shot()
    {
        using var match = new GameMatch();
        var weapon = match.Play(0).WeaponManager.WeaponAbility;
        match.Run(2);
        var client = match.Clients[0];
        var mark = client.Run(() => client.Scenes.FindComponent<AimLine>()!.Get<GroundMark>()!);
        var gamepad = client.Input.Gamepads[0];
        gamepad.IsConnected = true;

        gamepad[GamepadAxis.RightX] = 1;
        match.Run(0.2);
        var withoutAssist = mark.Angle;
        gamepad[GamepadAxis.RightX] = 0;

        gamepad.Buttons.Press(GamepadButton.LeftTrigger);
        gamepad.Buttons.Press(GamepadButton.RightTrigger);
        match.Run(0.5);
        Assert.Equal(2 * (weapon.Value!.FiringPattern.FiringSpreadAngle + weapon.Value.AimAssistSpread), mark.Angle);

        gamepad.Buttons.Release(GamepadButton.RightTrigger);
        gamepad.Buttons.Release(GamepadButton.LeftTrigger);
        match.Run(0.5);
        gamepad[GamepadAxis.RightX] = 1;
        match.Run(0.2);
        Assert.Equal(withoutAssist, mark.Angle);
    }

    [Fact]
    public void The_aim_line_ends_at_a_wall()
    {
        using var match = new GameMatch();
        var player = match.Play(0);
        match.Place(player, new(-7, 0, 10));
        match.Run(2);
        var mark = match.Clients[0].Run(() => match.Clients[0].Scenes.FindComponent<AimLine>()!.Get<GroundMark>()!);
        void Aim(Vector3 at)
        {
            player.PlayerInput.Set(Vector2.Zero, at, CharacterActions.None);
            match.Run(0.2);
        }

        Aim(new(-7, 0, 30));
        Assert.InRange(mark.Reaches[0], 1, 5);
        Aim(new(-7, 0, -30));
        Assert.Equal(mark.Radius, mark.Reaches[0]);
    }
}
