using System.Globalization;
using Borvane.Game.Character;
using Borvane.Game.Core;
using WQZ;

namespace Borvane.Tests.Game;

public sealed class SideBySideTests
{
    [Fact]
    public async Task Matches_on_several_threads_go_as_each_would_alone()
    {
        var alone = PlayFight();

        var together = await Task.WhenAll(Enumerable.Range(0, 3).Select(_ => Task.Run(PlayFight)));

        Assert.All(together, fight => Assert.Equal(alone, fight));
    }

    /// <summary>Lets bots fight, and tells where it left everybody.</summary>
    private static string PlayFight()
    {
        using var match = new GameMatch(bots: 8);
        match.Run(10);
        Assert.Empty(match.Troubles);
        return match.Server.Run(() => string.Join('\n', ServiceLocator.Resolve<InstancesManager<PlayerEntity>>().Instances.Select(Describe)));
    }

    private static string Describe(PlayerEntity character) => string.Create(
        CultureInfo.InvariantCulture, $"{character.ObjectId} at {character.Position} with {character.Health.Value}");
}
