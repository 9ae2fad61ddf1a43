using System.Diagnostics.CodeAnalysis;
using Borvane.Game.Abilities;
using Borvane.Game.Bots;
using Borvane.Game.Character;
using Borvane.Game.Core;
using Borvane.Protocol.Matchmaking;

namespace Borvane.Game.Match;

/// <summary>
/// On the server: makes the characters of players and bots, and the spectators. A character that can't be made is logged, and
/// the others come all the same.
/// </summary>
public class BorvanePlayerSpawner : NetworkComponent
{
    /// <summary>Metres from an area's middle within which ground to stand on is looked for.</summary>
    private const float Reach = 10;

    /// <summary>The share of the safe zone's radius within which whoever would begin outside is put.</summary>
    private const float Margin = 0.9f;

    /// <summary>What every new player owns, and bots throw.</summary>
    private const string FirstGadget = "grenade_default";

    private readonly List<PlayerSpawnArea> playerSpawnAreas = [];
    private MatchSessionModel matchSessionModel = null!;
    private AttributeValue[]? attributeValues;
    private int currentSpawnIndex;
    private readonly List<string> borrowedNames = [];

    public required PlayerSpawnAreaCollection PlayerSpawnAreaCollection { get; init; }

    /// <summary>The character of a human player; without one the player is sent away. The load-out is completed in place.</summary>
    /// <param name="place">Where he begins; without one at the next spawn area.</param>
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

    /// <summary>The view of a human who has no character. There is one for each.</summary>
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

    /// <summary>A hero by the weights of one area; the last one for an area that is not there.</summary>
    public virtual string GetRandomCharacterItemId(int spawnAreaIndex)
    {
        var area = spawnAreaIndex == -1 || spawnAreaIndex >= playerSpawnAreas.Count ? playerSpawnAreas[^1] : playerSpawnAreas[spawnAreaIndex];
        return GetPlayerSpawnData(area.WeightedDropTable, null)?.CharacterItemId.Id
            ?? throw new InvalidOperationException("A spawn area offers no hero: add one to its table, or name the hero in the load-out.");
    }

    /// <summary>The entry of the selected hero, or any by weight.</summary>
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

    /// <summary>The next match's bots may have the names again.</summary>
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
                throw new InvalidOperationException($"The load-out's hero '{loadOut.CharacterItemId}' is none of the catalogue.");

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

    /// <summary>The nearest ground to stand on, and nobody begins outside of the safe zone.</summary>
    private Vector3 FindGround(Vector3 place)
    {
        var ground = place;
        if (World.Navigation?.NearestPoint(place, Reach, out var walkable) == true)
            ground = walkable;

        if (!ServiceLocator.TryResolve<IShrinkingRing>(out var ring) || ring.CurrentRadius.Value <= 0)
            return ground;

        // Towards the middle, step by step, until the ground there is inside as well.
        var middle = ring.CurrentSafeZonePosition;
        for (var share = Margin; share > 0 && !ring.IsPositionInSafeZone(ground); share -= 1 - Margin)
        {
            ground = middle + (place - middle).Flat().Unit() * ring.CurrentRadius.Value * share;
            if (World.Navigation?.NearestPoint(ground, Reach, out walkable) == true)
                ground = walkable;
        }

        return ground;
    }

    /// <summary>Out of the pool, and not yet on the network.</summary>
    private SceneObject SpawnNetworkObject(Template template) => Network!.Objects.Make(template);
}
