using Borvane.Game.Core;

namespace Borvane.Game.Character;

/// <summary>The places where characters spawn on a map.</summary>
public sealed class PlayerSpawnAreaCollection : DropAreaCollection<PlayerSpawnArea, PlayerSpawnData>;

/// <summary>A place where a character spawns, and the heroes that a bot may have there.</summary>
public sealed class PlayerSpawnArea : DropArea<PlayerSpawnData>
{
    private IItemRepository? itemRepository;

    public override void Init()
    {
        itemRepository = ServiceLocator.Resolve<IItemRepository>();
        base.Init();
    }

    protected override bool CanAddItemWeightEntry(PlayerSpawnData? dropTableItemWeightEntryKey) =>
        base.CanAddItemWeightEntry(dropTableItemWeightEntryKey)
        && dropTableItemWeightEntryKey is not null
        && itemRepository!.TryGetValue(dropTableItemWeightEntryKey.CharacterItemId.Id, out var hero)
        && !hero.IsWip;
}
