using Borvane.Game.Character;
using Borvane.Network;

namespace Borvane.Tests.Client;

public sealed class MatchCameraTests
{
    [Fact]
    public void The_view_keeps_a_running_player_in_its_middle()
    {
        using var match = new GameMatch(clients: 1, new LinkConditions(RoundTrip: 150, Loss: 0.05), isSeen: true);
        var own = match.Play(0);
        match.Run(3);
        var view = match.Clients[0].View;
        own.PlayerInput.Set(Vector2.UnitY, own.Position, CharacterActions.None);
        for (var frame = 0; frame < 60; frame++)
        {
            match.Step();
            var seen = view.MainCamera!.WorldToScreen(own.GraphicalObject.Position);
            Assert.True(Vector2.Distance(new(seen.X, seen.Y), view.ScreenSize / 2) < 1, $"{seen}");
        }
    }
}
