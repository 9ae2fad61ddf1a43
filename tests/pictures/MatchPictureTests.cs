using Borvane.Engine;
using Borvane.Game.Character;

namespace Borvane.Tests.Pictures;

[Collection("Window")]
public sealed class MatchPictureTests(TestWindow screen)
{
    private static readonly Vector3 Here = new(0, 0, -26);

    [Fact]
    public void The_overlay_marks_where_the_server_has_the_player() => screen.Run((_, _) =>
    {
        using var match = new GameMatch(clients: 2, isSeen: true);
        var (own, other) = (match.Play(0), match.Play(1));
        match.Place(own, Here);
        match.Place(other, Here + new Vector3(-3, 0, 1));
        match.Run(3);
        var client = match.Clients[0];
        match.Tap(0, Key.Y);
        match.Run(1.2);
        own.PlayerInput.Set(Vector2.Zero, other.Position, CharacterActions.Attack);
        match.Run(0.06);
        screen.Lend(client, window =>
        {
            var colorAt = TestWindow.Shoot(window, "overlay");
            var ring = client.View.MainCamera!.WorldToScreen(Here - new Vector3(0, 0, 0.45f));
            var color = colorAt(new(ring.X, ring.Y));
            Assert.True(color.R > 200 && color.B < 120, $"The ring is {color}.");
        });
    });
}
