using Borvane.Engine;
using Borvane.Game.Character;
using Borvane.Network;
using WQZ;

namespace Borvane.Tests.Game;

/// <summary>A server that also plays in its own match.</summary>
public sealed class HostedMatchTests
{
    // Open ground in the middle of the village.
    private static readonly Vector3 Here = new(0, 0, -26);

    [Fact]
    public void A_host_runs_changes_its_weapon_and_fires_in_its_own_match()
    {
        using var world = new World(GameMatch.ServerOptions());
        var troubles = new List<string>();
        world.Log.Written += entry => troubles.AddRange(entry.Level >= LogLevel.Warning ? [entry.Text] : []);
        GameMatch.BeginServer(world, TransportSet.WithinProcess());
        Run(2);
        world.Run(() => NetworkManager.Instance!.Client.Start("host", NetworkManager.Instance.Server.Transports[0].Port));
        Run(1);
        world.Run(() => OpenMatch.SpawnPlayer(NetworkManager.Instance!.Server.Clients.Values.Single()));
        Run(4);
        var own = world.Run(() => ServiceLocator.Resolve<PlayerManager>().PlayerEntity.Value!);
        own.Position = Here;

        Do(Vector2.UnitX, CharacterActions.None);
        Assert.True(own.Position.X > 2, $"{own.Position}");

        Do(Vector2.Zero, CharacterActions.IsSwapping);
        Do(Vector2.Zero, CharacterActions.Attack);
        Assert.True(own.CurrentAmmo.Value < own.MaxAmmo.Value);
        Assert.Empty(troubles);

        void Do(Vector2 move, CharacterActions actions)
        {
            own.PlayerInput.Set(move, Here + Vector3.UnitX * 20, actions);
            Run(1);
        }

        void Run(double seconds)
        {
            for (var frame = 0; frame < seconds * 60; frame++)
                world.Step(1 / 60.0);
        }
    }
}
