using Borvane.Engine;
using Borvane.Game.Character;
using Borvane.Game.Core;
using Borvane.Game.Match;
using Borvane.Network;
using WQZ;

namespace Borvane.Tests.Game;

public sealed class CharacterTests
{
    [Fact]
    public void A_player_joins_runs_and_is_seen_where_the_server_has_him()
    {
        using var match = new GameMatch(clients: 2, new LinkConditions(RoundTrip: 100));
        var own = match.Play(0);
        match.Run(3);
        var start = own.Position;
        own.PlayerInput.Set(Vector2.UnitX, start + new Vector3(10, 0, 0), CharacterActions.None);
        match.Run(1);
        Assert.True(Vector3.Distance(start, own.Position) > 1, $"{start} {own.Position}");
        Assert.Empty(match.Troubles);
    }
}
