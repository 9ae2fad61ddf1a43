using Borvane.Client.Ui.Look;
using Borvane.Engine;
using Borvane.Game.Character;
using Borvane.Game.Items;
using Borvane.Game.Match;
using Raylib_cs;
using WQZ;
using Color = Borvane.Engine.Color;

namespace Borvane.Tests.Pictures;

/// <summary>Saves pictures of the HUD in all of its states.</summary>
[Collection("Window")]
public sealed class HudPictureTests(TestWindow screen)
{
    private static readonly Vector3 Here = new(0, 0, -26);
    private static readonly Vector2 Pointer = new(800, 460);
    private static readonly Vector2 StartOfHealth = new(70, 36);

    /// <summary>The middle of the fire button, which only exists for touch.</summary>
    private static readonly Vector2 ThumbButton = new(1130, 250);

    [Fact]
    public void The_HUD_shows_health_and_abilities_in_a_fight() => screen.Run((_, _) =>
    {
        using var match = new GameMatch(clients: 2, isSeen: true);
        var own = match.Play(0, match.Server.Run(() => OpenMatch.NewLoadOut("id_item_hero_outlaw", "perk_covert_brawler_01", "perk_technician_desperado_02")));
        var other = match.Play(1, "id_item_hero_bao");
        match.Place(own, Here);
        match.Place(other, Here + new Vector3(5, 0, 1));
        match.Run(3);
        match.Pull(other, match.On(1, own).Position);
        for (var i = 0; i < 3; i++)
            match.Pull(own, match.On(0, other).Position);

        var colorAt = Shoot(match, "hud-fight");
        AssertLike(Palette.Leaf, colorAt(StartOfHealth));

        // Fires past the enemy, as the match would end otherwise.
        for (var i = 0; i < 6; i++)
            match.Pull(own, Here - Vector3.UnitX);

        match.Run(0.5);
        Shoot(match, "hud-low-ammunition");
        own.PlayerInput.Set(Vector2.Zero, Here, CharacterActions.Reload);
        match.Run(0.6);
        Shoot(match, "hud-reloading");
    });

    [Fact]
    public void The_HUD_shows_weapons_kills_and_the_Ring() => screen.Run((_, _) =>
    {
        using var match = new GameMatch(clients: 3, isSeen: true);
        var own = match.Play(0, match.Server.Run(() => OpenMatch.NewLoadOut("id_item_hero_outlaw", "perk_covert_last_ditch_01")));
        var other = match.Play(1, "id_item_hero_bao");
        var third = match.Play(2, "id_item_hero_ruby");
        match.Place(own, Here);
        match.Place(other, Here + new Vector3(4, 0, 1));
        match.Place(third, Here + new Vector3(18, 0, 3));
        match.Run(2.5);
        match.Server.Run(() => ServiceLocator.Resolve<CollectibleSpawner>().DoSpawnCollectible(
            match.Server.Assets.Get<CollectibleData>("data_collectible_shotgun_semiauto_epic"), Here, Here, false, ""));
        match.Run(0.4);
        Shoot(match, "hud-pickup");

        match.Run(4);
        match.Server.Run(() =>
        {
            match.OnServer(other).SetAttributeValue(own.ArmourAttribute, 0);
            match.OnServer(other).SetAttributeValue(own.HealthAttribute, 3);
            match.OnServer(own).SetAttributeValue(own.HealthAttribute, 40);
        });
        match.Run(0.5);
        third.PlayerInput.Set(Vector2.Zero, match.On(2, own).Position, CharacterActions.Attack);
        match.Pull(own, match.On(0, other).Position);
        match.Run(0.2);
        var colorAt = Shoot(match, "hud-kill");
        AssertLike(Palette.Tile, colorAt(StartOfHealth));

        third.PlayerInput.Set(Vector2.Zero, Here, CharacterActions.None);
        var ring = match.Server.Run(ServiceLocator.Resolve<IShrinkingRing>);
        match.RunUntil(() => ring.TimeTillShrink.Value < 8, atMost: 90);
        ring.UpdateCurrentRingData(new(16, -26), 12);
        ring.UpdateNextRingData(new(18, -28), 7);
        match.Run(1);
        Shoot(match, "hud-outside-the-ring");
        Shoot(match, "hud-narrow", 900);
    });

    [Fact]
    public void The_circle_of_a_grenade_shows_whether_an_enemy_threw_it() => screen.Run((_, _) =>
    {
        using var match = new GameMatch(clients: 2, isSeen: true);
        var own = match.Play(0, "id_item_hero_outlaw");
        var other = match.Play(1, "id_item_hero_bao");
        match.Place(own, Here);
        match.Place(other, Here + new Vector3(5, 0, 1));
        match.Run(3);
        Throw(own, Here + new Vector3(-5, 0, 0));
        Throw(other, match.On(1, own).Position + new Vector3(1, 0, -4));
        match.Run(1.25);
        var colorAt = Shoot(match, "hud-grenades");

        // On the edges of the two circles.
        AssertLike(Color.Hex(0x8FE3FF), colorAt(new(584, 354)));
        AssertLike(Color.Hex(0xFF4A30), colorAt(new(682, 331)));

        void Throw(PlayerEntity thrower, Vector3 target)
        {
            thrower.PlayerInput.Set(Vector2.Zero, target, CharacterActions.GadgetAbility);
            match.Run(0.5);
            thrower.PlayerInput.Set(Vector2.Zero, target, CharacterActions.None);
        }
    });

    [Fact]
    public void Touch_and_gamepad_controls_have_their_own_icons() => screen.Run((_, _) =>
    {
        using var match = new GameMatch(isSeen: true);
        match.Place(match.Play(0, "id_item_hero_outlaw"), Here);
        match.Run(2.5);
        match.Clients[0].Run(() => ServiceLocator.Resolve<InputModel>().IsMouseFiringEnabled.Value = false);
        match.Run(0.1);
        var touchAt = Shoot(match, "hud-touch");
        match.Clients[0].Run(() =>
        {
            ServiceLocator.Resolve<InputModel>().IsMouseFiringEnabled.Value = true;
            ServiceLocator.Resolve<ActionMap<InputAction>>().LastActive.Value = InputDevice.Gamepad;
        });
        match.Run(0.1);
        var gamepadAt = Shoot(match, "hud-gamepad");
        AssertLike(Color.White, touchAt(ThumbButton));
        Assert.NotEqual(touchAt(ThumbButton), gamepadAt(ThumbButton));
    });

    private static void AssertLike(Color expected, Color color) =>
        Assert.True(Vector4.Distance(expected.ToVector(), color.ToVector()) < 0.35f, $"{color} is not similar to {expected}.");

    private Func<Vector2, Color> Shoot(GameMatch match, string name, int width = 1280)
    {
        Func<Vector2, Color> colorAt = null!;
        screen.Lend(match.Clients[0], window =>
        {
            // The window renders the pictures of weapons one after the other.
            for (var frame = 0; frame < 6; frame++)
            {
                Raylib.SetMousePosition((int)Pointer.X, 720 - (int)Pointer.Y);
                window.Step(0);
            }

            colorAt = TestWindow.Shoot(window, name);
        }, width);
        return colorAt;
    }
}
