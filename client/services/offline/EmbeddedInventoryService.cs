using Borvane.Client.Progression;
using Borvane.Game.Core;
using Borvane.Protocol.Inventory;
using Borvane.Protocol.Platform.Inventory;

namespace Borvane.Client.Services.Offline;

/// <summary>An inventory without a backend. The player begins with one of everything, and equips by the backend's rules.</summary>
public sealed class EmbeddedInventoryService : IInventoryService
{
    private const double NETWORK_DELAY = 0.2;

    private readonly IItemRepository itemRepository;
    private readonly IInventoryRepository inventoryRepository;

    public EmbeddedInventoryService(IItemRepository itemRepository, IInventoryRepository inventoryRepository)
    {
        this.itemRepository = itemRepository;
        this.inventoryRepository = inventoryRepository;
        var session = ServiceLocator.Resolve<IPlayerSessionModel>();
        session.RemoveAllGadgetsForAllCharacters();
        session.RemoveAllPerksForAllCharacters(save: true);
        inventoryRepository.SetRepository(itemRepository.Values.Select(item => item.GenerateEmbeddedAsset(1).ToInventoryItem(item)));
    }

    public IReadOnlyReactiveProperty<IReadOnlyList<InventoryItem>> Inventory => inventoryRepository.Inventory;

    public IObservable<Unit> FetchInventory() => World.Current.After(NETWORK_DELAY)
        .Do(_ => inventoryRepository.SetRepository(inventoryRepository.Inventory.Value))
        .AsUnit();

    public IObservable<Unit> AddItems(IEnumerable<InventoryItem> items)
    {
        inventoryRepository.AddItems(items, notify: true);
        return Observable.Return(Unit.Default);
    }

    public IObservable<Unit> RemoveItems(IEnumerable<InventoryItem> items)
    {
        inventoryRepository.RemoveItems(items, notify: true);
        return Observable.Return(Unit.Default);
    }

    public IObservable<EquipmentStateChangeResponse> EquipItems(
        IEnumerable<InventoryItem> items, string previousCharacter, string targetCharacter, string currency, int quantity)
    {
        var item = items.First();
        return Answer(() => inventoryRepository.UnequippedItems.FirstOrDefault(owned => owned.InventoryItemId!.Id == targetCharacter) is { } hero
            ? new EquipmentChange(inventoryRepository, item, hero).Equip(previousCharacter, currency, quantity)
            : new() { Status = EquipmentStatus.Failure });
    }

    public IObservable<EquipmentStateChangeResponse> UnEquipItems(IEnumerable<InventoryItem> items, string targetCharacter, string currency, int quantity)
    {
        var item = items.First();
        return Answer(() =>
        {
            if (inventoryRepository.FindWorn(targetCharacter, item.InventoryItemId!) is not { } worn)
                return new() { Status = EquipmentStatus.Failure };

            var inBag = inventoryRepository.UnequippedInventoryItemMap.GetValueOrDefault(item.InventoryItemId!)?.Quantity ?? 0;
            var change = new EquipmentStateChange { EquippedAsset = worn.ToAsset(0), HostAssetId = targetCharacter };
            return new()
            {
                AllPlayerEquipmentStatus = new() { PlayerEquipmentStatus = { change } },
                PlayerInventory = new PlayerInventory { Assets = { worn.ToAsset((uint)(inBag + worn.Quantity)) } },
            };
        });
    }

    private IObservable<EquipmentStateChangeResponse> Answer(Func<EquipmentStateChangeResponse> decide) => Observable
        .Defer(() => Observable.Return(decide()))
        .Do(reply => inventoryRepository.Apply(reply, itemRepository));
}
