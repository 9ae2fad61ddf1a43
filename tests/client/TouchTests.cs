using Borvane.Client.Match.Hud;
using Borvane.Client.Match.Touch;
using Borvane.Engine;
using Borvane.Game.Character;
using WQZ;
using static Borvane.Game.Character.CharacterActions;
using Ability = Borvane.Game.Character.TouchControlAbilityType;

namespace Borvane.Tests.Client;

/// <summary>Touch controls, with a stick on the left and buttons on the right.</summary>
public sealed class TouchTests : IDisposable
{
    // Open ground in the middle of the village.
    private static readonly Vector3 Here = new(0, 0, -26);
    private static readonly Vector2 Up = new(0, 60);
    private static readonly Vector2 Back = new(4, 6);

    private readonly GameMatch match = new(clients: 2);
    private readonly PlayerEntity own;
    private readonly PlayerEntity enemy;
    private CharacterActions actions;

    public TouchTests()
    {
        own = match.Play(0);
        enemy = match.Play(1);
        match.Place(own, Here);
        match.Place(enemy, Here + new Vector3(6, 0, 0));
        match.Clients[0].Run(() => ServiceLocator.Resolve<InputModel>().IsMouseFiringEnabled.Value = false);
        match.Run(3);
    }

    private Vector2 MoveStick => PlaceOf(button => button.Control.Axes is (OnScreenAxis.Left_Horizontal, _));

    private Vector2 FireButton => PlaceOf(Ability.WeaponAbility);

    private Vector2 AbilityButton => PlaceOf(Ability.HeroAbility);

    private Vector2 GrenadeButton => PlaceOf(Ability.GadgetAbility);

    private Pointer Finger => match.Clients[0].Input.Pointer;

    private float EnemyHealth => enemy.Health.Value + enemy.Armour.Value;

    public void Dispose() => match.Dispose();

    [Fact]
    public void A_tap_hits_a_near_enemy_a_drag_aims_manually_and_dragging_back_cancels_the_shot()
    {
        var ammo = own.CurrentAmmo.Value;
        var health = EnemyHealth;
        Touch(FireButton + new Vector2(30, -20));
        match.Run(1);
        Assert.Equal(ammo - 1, own.CurrentAmmo.Value);
        Assert.True(EnemyHealth < health);

        health = EnemyHealth;
        Touch(FireButton, Up);
        Assert.True(Vector3.Distance(Vector3.UnitZ, own.Object.Forward) < 0.01f, $"The character looks to {own.Object.Forward}.");
        match.Run(1);
        Assert.Equal((ammo - 2, health), (own.CurrentAmmo.Value, EnemyHealth));

        Touch(FireButton, Up, Back);
        match.Run(1);
        Assert.Equal(ammo - 2, own.CurrentAmmo.Value);
        Assert.Empty(match.Errors);
    }

    [Fact]
    public void Each_button_uses_its_own_ability_whatever_was_touched_before()
    {
        // A grenade is aimed while the finger is down. The other actions start when it is lifted.
        (Vector2 Button, Vector2[] Pushes, CharacterActions Asked)[] touches =
        [
            (FireButton, [], Attack | AimAssist),
            (AbilityButton, [], HeroAbility | AimAssist),
            (FireButton, [Up, Back], Aim | CancelAim),
            (FireButton, [Up], Attack | Aim),
            (AbilityButton, [Up, Back], Aim | CancelAim | AimAssist),
            (GrenadeButton, [Up], GadgetAbility | Aim | AimAssist),
            (AbilityButton, [Up], HeroAbility | Aim | AimAssist),
            (GrenadeButton, [Up, Back], GadgetAbility | Aim | CancelAim | AimAssist),
            (FireButton, [], Attack | AimAssist),
        ];
        foreach (var (button, pushes, expected) in touches)
        {
            Touch(button, pushes);
            Assert.True(expected == actions, $"{button} with {pushes.Length} pushes: {expected}, not {actions}");
            match.Run(0.5);
            Assert.Equal(None, own.PlayerInput.CharacterActions);
        }

        Assert.Equal(1, own.CurrentGadgetCharge.Value);
        Assert.Empty(match.Errors);
    }

    [Fact]
    public void A_grenade_flies_as_far_as_the_finger_is_dragged()
    {
        match.Place(enemy, Here + new Vector3(8, 0, 0));
        match.Run(0.5);
        var health = EnemyHealth;
        Touch(GrenadeButton, new Vector2(18, 0));
        match.Run(3);
        Assert.Equal(health, EnemyHealth);

        Touch(GrenadeButton, new Vector2(40, 0));
        match.Run(3);
        Assert.True(EnemyHealth < health);
    }

    [Fact]
    public void The_left_stick_moves_the_character_and_the_rest_of_the_screen_does_nothing()
    {
        Touch(MoveStick, new Vector2(5, 5));
        Assert.Equal(Here, own.Position);
        Touch(MoveStick, Up, Up, Up);
        match.Run(0.2);
        var stopped = own.Position;
        Assert.True(stopped.Z > Here.Z + 1 && MathF.Abs(stopped.X) < 0.01f, $"The character ran to {stopped}.");

        Touch(new Vector2(640, 500), Up);
        match.Run(0.5);
        Assert.Equal((None, stopped), (actions, own.Position));
    }

    [Fact]
    public void The_player_can_run_with_one_thumb_and_fire_with_the_other()
    {
        var ammo = own.CurrentAmmo.Value;
        var thumb = match.Clients[0].Input.Touches[0];
        thumb.MoveTo(MoveStick);
        thumb.Buttons.Press(MouseButton.Left);
        Watch(0.1);
        thumb.MoveTo(MoveStick + Up);
        Watch(0.1);
        Touch(FireButton);
        Watch(0.3);
        Assert.Equal(ammo - 1, own.CurrentAmmo.Value);
        Assert.True(own.Position.Z > Here.Z + 1.5f, $"The character ran to {own.Position}.");
    }

    /// <summary>Puts the finger down, drags it through the given offsets, and lifts it.</summary>
    private void Touch(Vector2 at, params Vector2[] pushes)
    {
        actions = None;
        Finger.MoveTo(at);
        Finger.Buttons.Press(MouseButton.Left);
        Watch(0.1);
        foreach (var push in pushes)
        {
            Finger.MoveTo(at + push);
            Watch(0.1);
        }

        Finger.Buttons.Release(MouseButton.Left);
        Watch(0.1);
    }

    private void Watch(double seconds)
    {
        for (var end = match.Time + seconds; match.Time < end;)
        {
            match.Step();
            actions |= own.PlayerInput.CharacterActions;
        }
    }

    private Vector2 PlaceOf(Ability ability) => PlaceOf(button => button.Object.Get<TouchControlAbilityHandler>()?.AbilityType == ability);

    private Vector2 PlaceOf(Predicate<TouchButton> isWanted)
    {
        var buttons = new List<TouchButton>();
        match.Clients[0].Scenes.FindComponent<TouchControlsView>()!.ControlsRoot.CollectInChildren(buttons);
        return buttons.Find(isWanted)!.Control.Place;
    }
}
