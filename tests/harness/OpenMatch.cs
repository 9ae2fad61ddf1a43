using Borvane.Engine;
using Borvane.Game.Core;
using Borvane.Game.Match;
using Borvane.Network;
using Borvane.Protocol.Matchmaking;
using WQZ;

namespace Borvane.Tests;

/// <summary>
/// Runs a match without lobby or end: it is played from the start on, late players also get a character, and dead bots respawn.
/// </summary>
public sealed class OpenMatch : Component
{
    private const float BotsComeAgain = 4;
    private int botsSoFar;

    public required int Bots { get; init; }

    /// <summary>Creates the loadout of each bot.</summary>
    public Func<PlayerLoadOutData> BotLoadOut { get; set; } = () => NewLoadOut();

    /// <summary>Returns the scenes of a match server, with this component in place of the lobby.</summary>
    public static IReadOnlyList<SceneTemplate> ScenesFor(int bots) =>
    [
        .. MatchScenes.ForServer.Where(scene => scene.Name != MatchScenes.Server),
        new(MatchScenes.Server, scene =>
        {
            scene.Place(MatchNetwork.Make());
            scene.Place("match").Add(new OpenMatch { Bots = bots });
        }),
    ];

    /// <summary>Returns a loadout with the grenade that new players own.</summary>
    public static PlayerLoadOutData NewLoadOut(string hero = "", params string[] perks) => new()
    {
        CharacterItemId = hero,
        GadgetItemId = World.Current.Assets.Get<AbilityItemData>("grenade_default").ItemId.Id,
        PerksSlotData = { perks.Select((perk, i) => new PerksSlotData { Slot = (uint)i + 1, ItemId = $"id_item_{perk}" }) },
    };

    /// <summary>Spawns the character of a client. If the client was spectating, that ends.</summary>
    public static void SpawnPlayer(Connection client, PlayerLoadOutData? loadOut = null)
    {
        foreach (var spectator in ServiceLocator.Resolve<MatchSessionModel>().SpectatorsInMatch.Where(spectator => spectator.Owner == client).ToArray())
            NetworkManager.Instance!.Objects.Despawn(spectator.Object);

        loadOut ??= NewLoadOut();
        loadOut.PlayerName = $"Player {client.ClientId + 1}";
        ServiceLocator.Resolve<BorvanePlayerSpawner>().SpawnPlayer(loadOut, client, $"player-{client.ClientId}");
    }

    /// <summary>Spawns the character of a client, or returns false if it has not joined the match yet.</summary>
    public static bool TrySpawnPlayer(int clientId, PlayerLoadOutData? loadOut = null)
    {
        var client = NetworkManager.Instance?.Server.Clients.GetValueOrDefault(clientId);
        if (client is null || !ServiceLocator.Resolve<MatchSessionModel>().ConnectionsInMatch.Contains(client))
            return false;

        SpawnPlayer(client, loadOut);
        return true;
    }

    protected override void Started()
    {
        var network = NetworkManager.Instance!;
        network.Server.Start(ServiceLocator.Resolve<MatchServerPortUtility>().GetMatchServerPort());
        network.Objects.Spawn(network.Objects.Make(MatchMakingSystem.Template));
        ServiceLocator.Resolve<ISceneService>().LoadGlobalSceneObservable(MatchScenes.Map, ReplaceScenes.Online).Listen(this, _ => Begin());
    }

    private void Begin()
    {
        var session = ServiceLocator.Resolve<MatchSessionModel>();
        session.MatchState.Value = ServerMatchState.InGame;
        for (var i = 0; i < Bots; i++)
            SpawnBot();

        session.PlayersInMatch.Removed.Listen(this, removed =>
        {
            if (!removed.Value.IsHumanPlayer)
                World.After(BotsComeAgain).Listen(this, _ => SpawnBot(FindSafePlace()));
        });
    }

    private void SpawnBot(Vector3? place = null)
    {
        ServiceLocator.Resolve<BorvanePlayerSpawner>().SpawnBot(botsSoFar++, BotLoadOut());
        var bot = ServiceLocator.Resolve<MatchSessionModel>().PlayersInMatch[^1];
        bot.Position = place ?? bot.Position;
    }

    private Vector3 FindSafePlace()
    {
        var ring = ServiceLocator.Resolve<IShrinkingRing>();
        var (x, z) = MathF.SinCos(World.Random.Range(0, MathF.Tau));
        var place = ring.NextSafeZonePosition + new Vector3(x, 0, z) * (ring.NextRadius.Value * World.Random.Range(0.2f, 0.9f));
        return World.Navigation!.NearestPoint(place, 10, out var walkable) ? walkable : ring.NextSafeZonePosition;
    }
}
