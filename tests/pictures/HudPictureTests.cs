using Borvane.Engine;
using Borvane.Game.Character;
using Borvane.Game.Items;
using Borvane.Game.Match;
using WQZ;

namespace Borvane.Tests.Pictures;

/// <summary>The display of a match in each of its states, to be looked at, with what must not fail in any.</summary>
[Collection("Window")]
public sealed class HudPictureTests(TestWindow screen)
{
    private static readonly Vector3 Here = new(0, 0, -26);

    [Fact]
    public void A_fight() => screen.Run((_, _) =>
    {
        using var match = new GameMatch(clients: 2, isSeen: true);
        var client = match.Clients[0];
        var own = match.Play(0, match.Server.Run(() => OpenMatch.NewLoadOut("id_item_hero_outlaw", "perk_covert_brawler_01", "perk_technician_desperado_02", "perk_ace_thick_skin_01")));
        var other = match.Play(1, "id_item_hero_bao");
        match.Place(own, Here);
        match.Place(other, Here + new Vector3(5, 0, 1));
        match.Run(3);
        client.Input.Pointer.MoveTo(new(900, 420));
        Shoot(match, "hud-calm");
        var seen = match.On(0, other);
        for (var i = 0; i < 3; i++)
            match.Pull(own, seen.Position);

        Shoot(match, "hud-fight");
        own.PlayerInput.Set(Vector2.Zero, seen.Position, CharacterActions.Reload);
        match.Run(0.7);
        Shoot(match, "hud-reload");
    });

    [Fact]
    public void Storm_and_pickup() => screen.Run((_, _) =>
    {
        using var match = new GameMatch(clients: 2, isSeen: true);
        var own = match.Play(0, match.Server.Run(() => OpenMatch.NewLoadOut("id_item_hero_outlaw", "perk_covert_last_ditch_01")));
        var other = match.Play(1, "id_item_hero_bao");
        match.Place(own, Here);
        match.Place(other, Here + new Vector3(4, 0, 1));
        match.Run(2.5);
        match.Server.Run(() => ServiceLocator.Resolve<CollectibleSpawner>().DoSpawnCollectible(
            match.Server.Assets.Get<CollectibleData>("data_collectible_shotgun_semiauto_epic"), Here, Here, false, ""));
        match.Run(0.4);
        Shoot(match, "hud-pickup");
        match.Run(4);
        Shoot(match, "hud-picked-up");
        match.Server.Run(() =>
        {
            match.OnServer(other).SetAttributeValue(own.ArmourAttribute, 0);
            match.OnServer(other).SetAttributeValue(own.HealthAttribute, 3);
            match.OnServer(own).SetAttributeValue(own.HealthAttribute, 40);
        });
        match.Run(0.3);
        var seen = match.On(0, other);
        for (var i = 0; i < 2; i++)
            match.Pull(own, seen.Position);

        match.Run(0.2);
        Shoot(match, "hud-kill");
        var ring = match.Server.Run(ServiceLocator.Resolve<IShrinkingRing>);
        match.RunUntil(() => ring.TimeTillShrink.Value < 8, atMost: 60);
        ring.UpdateCurrentRingData(new(16, -26), 12);
        ring.UpdateNextRingData(new(8, -28), 7);
        match.Run(1);
        Shoot(match, "hud-storm");
    });

    private void Shoot(GameMatch match, string name) => screen.Lend(match.Clients[0], window =>
    {
        // The window takes the pictures of weapons one after the other.
        for (var frame = 0; frame < 6; frame++)
        {
            Raylib_cs.Raylib.SetMousePosition(800, 260);
            window.Step(0);
        }

        TestWindow.Shoot(window, name);
    });
}
