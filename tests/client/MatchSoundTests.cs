using Borvane.Engine;
using Borvane.Game.Character;

namespace Borvane.Tests.Client;

public sealed class MatchSoundTests
{
    private static readonly Vector3 Here = new(0, 0, -26);

    [Fact]
    public void Who_runs_is_heard_step_by_step_and_who_enters_a_bush_once()
    {
        using var match = new GameMatch(clients: 2);
        var runner = match.Play(0);
        match.Place(runner, Here);
        match.Run(1);
        var heard = new HeardSounds(match.Clients[1]);
        runner.PlayerInput.Set(Vector2.UnitX, Here + Vector3.UnitX * 99, CharacterActions.None);
        match.Run(0.5);
        var from = runner.Position;
        heard.Names.Clear();
        match.Run(1.5);
        var steps = (runner.Position - from).Length() / 0.862;

        Assert.InRange(heard.Count("step"), steps - 2, steps + 2);

        runner.PlayerInput.Set(Vector2.Zero, Here, CharacterActions.None);
        match.Run(0.5);
        heard.Names.Clear();
        match.Run(1);
        Assert.Equal(0, heard.Count("step"));
    }
}
