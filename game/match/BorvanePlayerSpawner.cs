using System.Diagnostics.CodeAnalysis;
using Borvane.Game.Abilities;
using Borvane.Game.Bots;
using Borvane.Game.Character;
using Borvane.Game.Core;
using Borvane.Protocol.Matchmaking;

namespace Borvane.Game.Match;

/// <summary>
/// Spawns the characters of players and bots, and the spectators, on the server. A character that can't be made is logged and
/// left out.
/// </summary>
public class BorvanePlayerSpawner : NetworkComponent
{
    /// <summary>Metres around a place within which walkable ground is searched.</summary>
    private const float Reach = 10;

    /// <summary>
    /// A character that would spawn outside the safe zone is moved inside, first to this share of the zone's radius.
    /// </summary>
    private const float Margin = 0.9f;

    /// <summary>The gadget that every new player owns, and that bots throw.</summary>
    private const string FirstGadget = "grenade_default";

    private readonly List<PlayerSpawnArea> playerSpawnAreas = [];
    private MatchSessionModel matchSessionModel = null!;
    private AttributeValue[]? attributeValues;
    private int currentSpawnIndex;
    private readonly List<string> borrowedNames = [];

    public required PlayerSpawnAreaCollection PlayerSpawnAreaCollection { get; init; }

    /// <summary>
    /// Spawns the character of a human player, and kicks the player when that fails. The load-out is completed in place.
    /// </summary>
    /// <param name="place">Where the character spawns; by default at the next spawn area.</param>
    public NetworkObject? SpawnPlayer(PlayerLoadOutData loadOut, Connection connection, string playerId, Vector3? place = null)
    {
        if (!CheckServer())
            return null;

        if (!TrySpawnCharacter(loadOut, place, out var character))
        {
            Network!.Server.Kick(connection, LogLevel.Warning, $"Kicking {connection}: there is no character for '{playerId}'");
            return null;
        }

        character.SetPlayerId(playerId);
        Network!.Objects.Spawn(character.Object, connection);
        matchSessionModel.PlayersInMatch.Add(character);
        return character.NetworkObject;
    }

    public void SpawnBot(int counter, PlayerLoadOutData loadOut, Vector3? place = null)
    {
        if (!CheckServer())
            return;

        if (string.IsNullOrEmpty(loadOut.GadgetItemId))
            loadOut.GadgetItemId = World.Assets.Get<AbilityItemData>(FirstGadget).ItemId.Id;

        if (!TrySpawnCharacter(loadOut, place, out var character))
            return;

        Network!.Objects.Spawn(character.Object);
        character.SetPlayerId(Guid.NewGuid().ToString());
        matchSessionModel.PlayersInMatch.Add(character);
        if (NameRepository.Instance.PopRandomBotName(out var name) && name is not null)
            borrowedNames.Add(name);
        else
            name = $"Bot_{counter}";

        character.BotBehaviour.Initialize(counter, name, BotBehaviourType.PlayerBot);
    }

    /// <summary>Spawns the spectator of a human without a character, unless there is one already.</summary>
    public NetworkObject? SpawnSpectator(Connection connection, string spectatorId, PlayerEntity? trackedTarget)
    {
        if (!CheckServer())
            return null;

        foreach (var present in matchSessionModel.SpectatorsInMatch)
        {
            if (present.SpectatorId == spectatorId)
                return null;
        }

        var spectator = SpawnNetworkObject(ServiceLocator.Resolve<ICharacterRepository>().SpectatorPrefab).Get<SpectatorEntity>()!;
        spectator.SetSpectatorId(spectatorId);
        spectator.SetTrackedTarget(trackedTarget);
        Network!.Objects.Spawn(spectator.Object, connection);
        matchSessionModel.SpectatorsInMatch.Add(spectator);
        return spectator.NetworkObject;
    }

    /// <summary>Draws a hero by the weights of a spawn area. An index out of range selects the last area.</summary>
    public virtual string GetRandomCharacterItemId(int spawnAreaIndex)
    {
        var area = spawnAreaIndex == -1 || spawnAreaIndex >= playerSpawnAreas.Count ? playerSpawnAreas[^1] : playerSpawnAreas[spawnAreaIndex];
        return GetPlayerSpawnData(area.WeightedDropTable, null)?.CharacterItemId.Id
            ?? throw new InvalidOperationException("A spawn area offers no hero: add one to its table, or name the hero in the load-out.");
    }

    /// <summary>Returns the entry of the selected hero, or draws one by weight.</summary>
    public static PlayerSpawnData? GetPlayerSpawnData(List<DropTableElement<PlayerSpawnData>> table, string? selected)
    {
        if (!string.IsNullOrEmpty(selected))
        {
            foreach (var entry in table)
            {
                if (entry.DropItem?.CharacterItemId.Id == selected)
                    return entry.DropItem;
            }
        }

        DropHelper.GetRandomSpawn(table, out _, out var drawn);
        return drawn;
    }

    protected override void Created()
    {
        ServiceLocator.Register(this);
        matchSessionModel = ServiceLocator.Resolve<MatchSessionModel>();
        playerSpawnAreas.AddRange(PlayerSpawnAreaCollection.DropAreas);
        foreach (var area in playerSpawnAreas)
            area.Init();

        playerSpawnAreas.Shuffle();
    }

    /// <summary>Returns the names of the bots, so that the next match can use them.</summary>
    protected override void Destroyed()
    {
        ServiceLocator.Unregister(this);
        borrowedNames.ForEach(name => NameRepository.Instance?.ReturnBotName(name));
    }

    private bool TrySpawnCharacter(PlayerLoadOutData loadOut, Vector3? place, [NotNullWhen(true)] out PlayerEntity? character)
    {
        try
        {
            character = SpawnCharacter(loadOut, place);
            return true;
        }
        catch (Exception error)
        {
            Log.Exception(error, this);
            character = null;
            return false;
        }
    }

    private PlayerEntity SpawnCharacter(PlayerLoadOutData loadOut, Vector3? place)
    {
        var areaIndex = currentSpawnIndex++ % playerSpawnAreas.Count;
        var area = playerSpawnAreas[areaIndex];
        if (string.IsNullOrEmpty(loadOut.CharacterItemId))
            loadOut.CharacterItemId = GetRandomCharacterItemId(areaIndex);

        if (loadOut.CharacterDynamicData is null)
        {
            var items = ServiceLocator.Resolve<IItemRepository>();
            if (!items.TryGetValue(loadOut.CharacterItemId, out var item) || item is not CharacterItemData hero)
                throw new InvalidOperationException($"The load-out's hero '{loadOut.CharacterItemId}' is not in the catalogue.");

            loadOut.CharacterDynamicData = hero.GetCharacterDynamicData(ref attributeValues);
        }

        var characters = ServiceLocator.Resolve<ICharacterRepository>();
        characters.HeroStatsConfig.Restrain(loadOut.CharacterDynamicData.StatValues);
        var made = SpawnNetworkObject(characters.CharacterPrefab);
        made.Position = FindGround(place ?? area.Position);
        made.Rotation = area.Rotation;
        var character = made.Get<PlayerEntity>()!;
        character.SetPlayerLoadOutData(loadOut);
        return character;
    }

    /// <summary>Finds the nearest walkable ground inside the safe zone.</summary>
    private Vector3 FindGround(Vector3 place)
    {
        var ground = place;
        if (World.Navigation?.NearestPoint(place, Reach, out var walkable) == true)
            ground = walkable;

        if (!ServiceLocator.TryResolve<IShrinkingRing>(out var ring) || ring.CurrentRadius.Value <= 0)
            return ground;

        // Moves towards the zone's middle, step by step, until the ground there is inside as well.
        var middle = ring.CurrentSafeZonePosition;
        for (var share = Margin; share > 0 && !ring.IsPositionInSafeZone(ground); share -= 1 - Margin)
        {
            ground = middle + (place - middle).Flat().Unit() * ring.CurrentRadius.Value * share;
            if (World.Navigation?.NearestPoint(ground, Reach, out walkable) == true)
                ground = walkable;
        }

        return ground;
    }

    /// <summary>Takes an object from the pool. It is not on the network yet.</summary>
    private SceneObject SpawnNetworkObject(Template template) => Network!.Objects.Make(template);
}
