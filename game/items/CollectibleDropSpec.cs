using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Core;

namespace Borvane.Game.Items;

/// <summary>Drops the weapons of a dead character around it, and some random pick-ups. Exists on the server only.</summary>
public sealed class CollectibleDropSpec : AbilitySpec
{
    private readonly List<DropTableElement<CollectibleData>> weightedDropTable = [];
    private readonly List<CountTableElement> countDropTable = [];
    private readonly float radius;
    private readonly PlayerEntity playerEntity;

    public CollectibleDropSpec(AbstractAbilityScriptableObject ability, AbilitySystemCharacter owner, float radius, List<DropTable> dropTables)
        : base(ability, owner)
    {
        this.radius = radius;
        playerEntity = owner.Get<PlayerEntity>()!;
        foreach (var table in dropTables)
            AddTable(table);
    }

    public override bool SupportsClientPrediction => false;

    public override IObservable<Unit> ActivateAbility()
    {
        var spawner = ServiceLocator.Resolve<CollectibleSpawner>();
        var kinds = new List<CollectibleData>();
        foreach (var weapon in playerEntity.CharacterInventory.GetAllItemsInInventory())
        {
            if (weapon is not null && spawner.GetWeaponCollectible(weapon) is { } kind)
                kinds.Add(kind);
        }

        for (var extra = DropHelper.GetRandomCount(weightedDropTable, countDropTable); extra > 0; extra--)
        {
            if (DropHelper.GetRandomSpawn(weightedDropTable, out _, out var kind) && kind is not null && !spawner.IsEmpty(kind))
                kinds.Add(kind);
        }

        Scatter(kinds, spawner);
        return base.ActivateAbility();
    }

    /// <summary>Places the pick-ups evenly on a circle, in random order.</summary>
    private void Scatter(List<CollectibleData> kinds, CollectibleSpawner spawner)
    {
        kinds.Shuffle();
        var origin = playerEntity.Position;
        var step = MathUtility.TWO_PI / kinds.Count;
        var first = kinds.Count > 0 ? playerEntity.World.Random.Range(0, kinds.Count) : 0;
        for (var i = 0; i < kinds.Count; i++)
            spawner.DoSpawnCollectible(kinds[i], origin, DropHelper.GetPositionOnCircle(radius, origin, step * (first + i)), isFromSpawner: false, "");
    }

    private void AddTable(DropTable table)
    {
        var weight = 0f;
        foreach (var entry in table.ItemWeightEntries)
            weightedDropTable.Add(new(entry.Key as CollectibleData, weight += entry.Weight));

        weight = 0;
        foreach (var entry in table.CountWeightEntries)
            countDropTable.Add(new(entry.Key, weight += entry.Weight));
    }
}
