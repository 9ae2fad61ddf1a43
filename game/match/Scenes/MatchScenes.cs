using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using Borvane.Game.Match.Maps;

namespace Borvane.Game.Match;

/// <summary>
/// The scenes of the game itself. None of their names may contain another, because SceneService also finds a scene by a part of
/// its name.
/// </summary>
public static class MatchScenes
{
    public const string First = "First";
    public const string Server = "Server";
    public const string Empty = "Empty";
    public const string MatchMaking = "MatchMaking";
    public const string Map = "Environment001_Greybox_EA";

    /// <summary>The village without a match: to train, and to try things out.</summary>
    public const string Gym = "Gym";

    /// <summary>The scenes that a match server loads.</summary>
    public static IReadOnlyList<SceneTemplate> ForServer { get; } =
        [new(First, scene => AddStart(scene, clientScene: "")), new(Server, BuildServer), new(Empty, _ => { }), new(Map, BuildMap)];

    /// <summary>A server that a player's own game has started does not wait for other players.</summary>
    public static ServerMatchConfig FindConfig(World world) => world.Assets.Get<ServerMatchConfig>(LocalServer.IsAskedFor ? "match_alone" : "match");

    /// <summary>Adds what every program starts with. Clients go on to <paramref name="clientScene"/>.</summary>
    public static InitializationLoader AddStart(Scene scene, string clientScene, AssetObjectReference? pools = null)
    {
        var assets = scene.World.Assets;
        scene.Place("data").Add(new DataManager
        {
            CharacterRepository = assets.Get<CharacterRepository>("characters"),
            AbilityRepository = assets.Get<AbilityRepository>("abilities"),
            ItemRepository = assets.Get<ItemRepository>("items"),
            PerkRepository = assets.Get<PerkRepository>("perk_upgrades"),
            QuestRepository = assets.Get<QuestRepository>("quests"),
            QuestsConfig = assets.Get<QuestsConfig>("quests"),
        });
        scene.Place("names").Add(new NameRepository
        {
            PlayerNames = assets.Text("Names/playerNames"),
            BotNames = assets.Text("Names/botNames"),
        });
        return scene.Place("loader").Add(new InitializationLoader
        {
            InitialClientScene = new(clientScene),
            InitialServerScene = new(Server),
            PoolManagerReference = pools,
        });
    }

    /// <summary>Builds the village with everything that a match needs.</summary>
    public static void BuildMap(Scene scene)
    {
        MapScene.Village.Build(scene);
        var session = scene.Place("session");
        session.Add(new NetworkObject());
        session.Add(new MatchSessionBehaviour());
        MatchObjects.AddTo(scene);
    }

    public static void BuildGym(Scene scene)
    {
        MapScene.Build(scene, Map);
        var session = scene.Place("session");
        session.Add(new NetworkObject());
        session.Add(new MatchSessionBehaviour());
        MatchObjects.AddTraining(scene, Map);
    }

    private static void BuildServer(Scene scene)
    {
        scene.Place(MatchNetwork.Make());
        var match = scene.Place("match");
        match.Add(new ServerMatchStateBehaviour { ServerMatchConfig = FindConfig(scene.World) });
        match.Add(new LobbySeats());
    }
}
