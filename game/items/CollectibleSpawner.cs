using Borvane.Game.Combat;
using Borvane.Game.Core;
using Borvane.Game.Match;

namespace Borvane.Game.Items;

/// <summary>Spawns the pick-ups of a map when a match starts, and those that characters drop. Runs on the server.</summary>
public sealed class CollectibleSpawner : NetworkComponent
{
    /// <summary>Metres around a pick-up's place within which walkable ground is searched.</summary>
    private const float Reach = 10;

    private readonly SerialDisposable matchState = new();

    public required CollectibleSpawnAreaCollection Collection { get; init; }

    /// <summary>The entry in drop tables that means no pick-up.</summary>
    public required CollectibleData EmptyCollectible { get; init; }

    /// <summary>All kinds of pick-ups.</summary>
    public required IReadOnlyList<CollectibleData> Repository { get; init; }

    public bool IsEmpty(CollectibleData collectible) => collectible == EmptyCollectible;

    /// <summary>Returns the pick-up that contains a weapon, or null if there is none.</summary>
    public CollectibleData? GetWeaponCollectible(WeaponAbilityScriptableObject weapon)
    {
        foreach (var collectible in Repository)
        {
            if (collectible.Ability == weapon)
                return collectible;
        }

        return null;
    }

    /// <summary>Spawns a pick-up that flies from one point to another and stays there.</summary>
    public void DoSpawnCollectible(
        CollectibleData collectibleData, Vector3 spawnPoint, Vector3 targetPosition, bool isFromSpawner, string analyticCollectibleSpawnLocation)
    {
        if (World.Navigation?.NearestPoint(targetPosition, Reach, out var walkable) == true)
            targetPosition = walkable;

        var made = Network!.Objects.Make(collectibleData.NetworkTemplate!, spawnPoint);
        var collectible = made.Get<Collectible>()!;
        collectible.CollectibleData = collectibleData;
        collectible.SetTargetPosition(targetPosition);
        collectible.IsFromSpawner = isFromSpawner;
        collectible.AnalyticCollectibleSpawnLocation = analyticCollectibleSpawnLocation;
        Network.Objects.Spawn(made);
        if (isFromSpawner && ServiceLocator.TryResolve<ServerAnalyticService>(out var analytics))
            analytics.CollectibleSpawn(collectibleData.AssetName, analyticCollectibleSpawnLocation);
    }

    /// <summary>Spawns the pick-ups of the whole map.</summary>
    public void SpawnCollectibles()
    {
        if (ServiceLocator.TryResolve<ServerAnalyticService>(out var analytics))
        {
            foreach (var collectible in Repository)
            {
                if (collectible.NetworkTemplate is not null)
                    analytics.RegisterCollectible(collectible.AssetName);
            }
        }

        var areas = Collection.DropAreas.ToList();
        areas.Shuffle();
        var draw = new CollectibleDraw(Collection.GlobalSpawnProperties, EmptyCollectible);
        foreach (var area in areas)
        {
            foreach (var collectible in draw.From(area))
            {
                var point = DropHelper.GetRandomPosition(area.Radius, area.Position);
                DoSpawnCollectible(collectible, point, point, isFromSpawner: true, area.analyticCollectibleSpawnLocation);
            }
        }
    }

    protected override void Created() => ServiceLocator.Register(this);

    protected override void Destroyed() => ServiceLocator.Unregister(this);

    protected override void ServerStarted() => matchState.Disposable = ServiceLocator.Resolve<MatchSessionModel>().MatchState
        .FirstAsync(state => state is ServerMatchState.Starting or ServerMatchState.InGame)
        .Listen(this, _ => SpawnCollectibles());

    protected override void ServerStopped() => matchState.Disposable = null;
}
