using Borvane.Client.Match.Characters;
using Borvane.Engine;
using Borvane.Game.Character;
using Borvane.Game.Core;

namespace Borvane.Tests.Pictures;

[Collection("Window")]
public sealed class MatchPictureTests(TestWindow screen)
{
    private static readonly Vector3 Here = new(0, 0, -26);

    [Fact]
    public void The_debug_overlay_marks_where_the_player_is_on_the_server() => screen.Run((_, _) =>
    {
        using var match = new GameMatch(clients: 2, isSeen: true);
        var own = match.Play(0);
        var other = match.Play(1);
        match.Place(own, Here);
        match.Place(other, Here + new Vector3(-3, 0, 1));
        match.Run(3);
        var client = match.Clients[0];
        match.Tap(0, Key.F3);
        match.Run(1.2);
        own.PlayerInput.Set(Vector2.Zero, other.Position, CharacterActions.Attack);
        match.Run(0.06);
        screen.Lend(client, window =>
        {
            var colorAt = TestWindow.Shoot(window, "debug-overlay");
            var ring = client.View.MainCamera!.WorldToScreen(Here - new Vector3(0, 0, 0.45f));
            var color = colorAt(new(ring.X, ring.Y));
            Assert.True(color.R > 200 && color.B < 120, $"The ring is {color}.");
        });
    });

    [Fact]
    public void Hits_are_visible_on_their_target() => screen.Run((_, _) =>
    {
        using var match = new GameMatch(clients: 2, isSeen: true);
        var client = match.Clients[0];
        var own = match.Play(0, "id_item_hero_outlaw");
        var other = match.Play(1, "id_item_hero_bao");
        match.Place(own, Here);
        match.Place(other, Here + new Vector3(5, 0, 1));
        match.Run(3);
        var seen = match.On(0, other);
        own.PlayerInput.Set(Vector2.Zero, seen.Position, CharacterActions.Attack);
        match.RunUntil(() => seen.Get<CharacterVisual>()!.Visual!.Layer == Layer.CharacterHit);
        screen.Lend(client, window =>
        {
            var colorAt = TestWindow.Shoot(window, "hit");
            var chest = client.View.MainCamera!.WorldToScreen(seen.GraphicalObject.Position + new Vector3(0, 1.1f, 0));
            var color = colorAt(new(chest.X, chest.Y));
            Assert.True(Math.Min(color.R, Math.Min(color.G, color.B)) > 160, $"The target must flash white, but is {color}.");
        });
    });

    [Theory]
    [InlineData("front-wall", -9.5f, 13.6f, -7, 14)]
    [InlineData("behind-house", -3.6f, 16, -7, 20.1f)]
    [InlineData("behind-tower", 1.4f, 52, 2.6f, 52)]
    public void Walls_and_roofs_hide_no_characters(string place, float ownEast, float ownNorth, float otherEast, float otherNorth) => screen.Run((_, _) =>
    {
        using var match = new GameMatch(clients: 2, isSeen: true);
        var client = match.Clients[0];
        var own = match.Play(0, "id_item_hero_outlaw");
        var other = match.Play(1, "id_item_hero_bao");
        match.Place(own, new(ownEast, 0, ownNorth));
        match.Place(other, new(otherEast, 0, otherNorth));

        // Other players of the match stand nearer to the camera.
        for (var i = 0; i < 18; i++)
        {
            var passer = new SceneObject("passer-by") { LocalPosition = new(ownEast - i * 0.03f, 0, ownNorth - 0.5f) };
            passer.Add(new KeptInSight());
            client.Run(() => client.Place(passer));
        }

        match.Run(2.5);
        screen.Lend(client, window =>
        {
            PlayerEntity[] both = [own, match.On(0, other)];
            var chests = both.Select(player => client.View.MainCamera!.WorldToScreen(player.GraphicalObject.Position + new Vector3(0, 1.1f, 0))).ToArray();
            var seen = TestWindow.Shoot(window, $"hidden-{place}");
            foreach (var player in both)
                player.Get<CharacterVisual>()!.Visual!.Get<ModelView>()!.IsEnabled = false;

            var without = TestWindow.Shoot(window, "hidden-without-characters");
            foreach (var chest in chests)
                Assert.NotEqual(seen(new(chest.X, chest.Y)), without(new(chest.X, chest.Y)));
        });
    });

    [Fact]
    public void A_thrown_grenade_shows_its_arc_and_its_explosion() => screen.Run((_, _) =>
    {
        using var match = new GameMatch(clients: 2, isSeen: true);
        var client = match.Clients[0];
        var own = match.Play(0, "id_item_hero_outlaw");
        var other = match.Play(1, "id_item_hero_bao");
        match.Place(own, Here);
        match.Place(other, Here + new Vector3(6, 0, 1));
        match.Run(3);
        own.PlayerInput.Set(Vector2.Zero, Here + new Vector3(5, 1, 1), CharacterActions.GadgetAbility);
        match.Run(0.4);
        screen.Lend(client, window => TestWindow.Shoot(window, "grenade-arc"));

        own.PlayerInput.Set(Vector2.Zero, Here + new Vector3(5, 1, 1), CharacterActions.None);
        var health = other.Health.Value + other.Armour.Value;
        match.RunUntil(() => other.Health.Value + other.Armour.Value < health);
        match.Run(0.15);
        screen.Lend(client, window => TestWindow.Shoot(window, "grenade-explosion"));
    });
}
