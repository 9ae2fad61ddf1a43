using System.Globalization;
using System.Runtime.CompilerServices;
using Borvane.Game.Character;
using Borvane.Game.Core;
using WQZ;

namespace Borvane.Tests.Game;

public sealed class SideBySideTests
{
    [Fact]
    public async Task Matches_on_several_threads_do_not_affect_each_other()
    {
        var alone = PlayFight();

        var together = await Task.WhenAll(Enumerable.Range(0, 3).Select(_ => Task.Run(PlayFight)));

        Assert.All(together, fight => Assert.Equal(alone, fight));
    }

    [Fact]
    public void A_finished_match_leaves_nothing_in_memory()
    {
        var worlds = PlayAndForget();
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();

        Assert.DoesNotContain(worlds, world => world.IsAlive);
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference[] PlayAndForget()
    {
        using var match = new GameMatch(bots: 8, isSeen: true);
        match.Play(0);
        match.Run(3);
        return [new(match.Server), new(match.Clients[0])];
    }

    /// <summary>Lets bots fight, and returns the state of all players afterwards.</summary>
    private static string PlayFight()
    {
        using var match = new GameMatch(bots: 8);
        match.Run(10);
        Assert.Empty(match.Errors);
        return match.Server.Run(() => string.Join('\n', ServiceLocator.Resolve<InstancesManager<PlayerEntity>>().Instances.Select(Describe)));
    }

    private static string Describe(PlayerEntity character) => string.Create(
        CultureInfo.InvariantCulture, $"{character.ObjectId} at {character.Position} with {character.Health.Value}");
}
