using Borvane.Client.Progression;
using Borvane.Game.Core;
using Borvane.Protocol.Assets;
using Borvane.Protocol.Inventory;
using Borvane.Protocol.Platform.Inventory;

namespace Borvane.Client.Services;

/// <summary>Loads what the player owns and changes it.</summary>
public interface IInventoryService
{
    IObservable<Unit> FetchInventory();

    IReadOnlyReactiveProperty<IReadOnlyList<InventoryItem>> Inventory { get; }

    IObservable<Unit> AddItems(IEnumerable<InventoryItem> items);

    /// <summary>Takes away as many as each item counts.</summary>
    IObservable<Unit> RemoveItems(IEnumerable<InventoryItem> items);

    /// <summary>Puts the first item on a hero, from the bag or from another hero.</summary>
    /// <param name="currency">What it is paid with; empty for nothing.</param>
    IObservable<EquipmentStateChangeResponse> EquipItems(
        IEnumerable<InventoryItem> items, string previousCharacter, string targetCharacter, string currency, int quantity);

    /// <summary>Takes the first item off a hero.</summary>
    IObservable<EquipmentStateChangeResponse> UnEquipItems(IEnumerable<InventoryItem> items, string targetCharacter, string currency, int quantity);
}

/// <inheritdoc cref="IInventoryService"/>
public sealed class InventoryService(IWebService webService, IItemRepository itemRepository, IInventoryRepository inventoryRepository) : IInventoryService
{
    private readonly ServerRoad server = new(webService, ProfileLoader.GetProfile().MetaServer, "/api/v1/inventory");
    private readonly IPlayerSessionModel playerSessionModel = ServiceLocator.Resolve<IPlayerSessionModel>();

    public IReadOnlyReactiveProperty<IReadOnlyList<InventoryItem>> Inventory => inventoryRepository.Inventory;

    public IObservable<Unit> FetchInventory() => Observable.Defer(() => server.Get<InventoryResponse>("/get-full"))
        .SelectMany(reply =>
        {
            SaveInventory([.. Owned(reply).Where(asset => asset.Quantity != 0).ToInventoryItems(itemRepository), .. PerkRecipes()]);
            return FetchEquipment();
        });

    public IObservable<Unit> AddItems(IEnumerable<InventoryItem> items) => Observable.Defer(() =>
    {
        var request = new AddAssetsRequest { Assets = { items.Select(item => item.ToAsset()) } };
        return server.Post<InventoryResponse>("/item/add", request).Select(reply =>
        {
            inventoryRepository.UpdateUnequippedItems(Owned(reply).ToInventoryItems(itemRepository));
            return Unit.Default;
        });
    });

    public IObservable<Unit> RemoveItems(IEnumerable<InventoryItem> items) => Observable.Defer(() =>
    {
        var rests = items.Select(RestOf).WhereThere().ToArray();
        return rests.Length == 0 ? Observable.Return(Unit.Default) : AddItems(rests);
    });

    public IObservable<EquipmentStateChangeResponse> EquipItems(
        IEnumerable<InventoryItem> items, string previousCharacter, string targetCharacter, string currency, int quantity) =>
        Change("/equip", items.First(), previousCharacter, targetCharacter, currency, quantity);

    public IObservable<EquipmentStateChangeResponse> UnEquipItems(IEnumerable<InventoryItem> items, string targetCharacter, string currency, int quantity) =>
        Change("/unequip", items.First(), "", targetCharacter, currency, quantity);

    /// <summary>Replaces everything.</summary>
    public void SaveInventory(IReadOnlyList<InventoryItem> items) => inventoryRepository.SetRepository(items);

    private static IEnumerable<Asset> Owned(InventoryResponse reply) => reply is { Status: Status.Success, PlayerInventory: { } owned }
        ? owned.Assets
        : throw new RefusedReplyException($"The backend gave no inventory: {reply.Status}.");

    /// <summary>Everybody has them, and the backend knows nothing of it.</summary>
    private IEnumerable<InventoryItem> PerkRecipes() =>
        from recipe in itemRepository.Values.OfType<BlueprintData>()
        where recipe is { ItemCollection.CollectionType: CollectionType.OffChainBlueprint, RecipeType: RecipeType.RecipePerk, TokenFungibility: TokenFungibility.Fungible }
        select recipe.ToInventoryItem(itemRepository, 1);

    private IObservable<Unit> FetchEquipment() => server.Get<GetFullEquipmentResponse>("/get-full-equipment").Select(reply =>
    {
        if (reply.Status != EquipmentStatus.Success)
        {
            World.Current.Log.Error("Failed to fetch equipment");
            return Unit.Default;
        }

        var worn = reply.AllPlayerEquipment?.EquippedItems ?? throw new RefusedReplyException("The backend gave no equipment.");
        playerSessionModel.RemoveAllGadgetsForAllCharacters();
        playerSessionModel.RemoveAllPerksForAllCharacters(save: true);
        PutOn(worn);
        return Unit.Default;
    });

    private void PutOn(IEnumerable<PlayerEquippedItem> worn)
    {
        var items = inventoryRepository.Inventory.Value.ToList();
        var gadgetHosts = new List<string>();
        var perkHosts = new List<string>();
        foreach (var each in worn.Where(each => each.EquippedAsset is { Quantity: > 0 }))
        {
            if (new[] { each.EquippedAsset }.ToInventoryItems(itemRepository) is not [var item])
                continue;

            item.IsEquipped = true;
            item.HostId = each.HostAssetId;
            var isGadget = item.ItemData!.ItemCollection.CollectionType == CollectionType.Gadget;
            (isGadget ? gadgetHosts : perkHosts).Add(each.HostAssetId);
            var place = isGadget ? items.FindIndex(owned => owned.InventoryItemId!.Id == item.InventoryItemId!.Id) : -1;
            if (place < 0)
                items.Add(item);
            else
                items[place] = item;
        }

        SaveInventory(items);
        foreach (var host in gadgetHosts)
            playerSessionModel.UpdateCharacterEquippedGadget(host, isEquipping: true);

        foreach (var host in perkHosts)
            playerSessionModel.UpdateCharacterEquippedPerks(host, isEquipping: true);
    }

    /// <summary>What remains of an owned item; the backend takes it as the new count.</summary>
    private InventoryItem? RestOf(InventoryItem taken)
    {
        var owned = inventoryRepository.Inventory.Value.FirstOrDefault(item => item.InventoryItemId == taken.InventoryItemId);
        if (owned is null)
        {
            World.Current.Log.Error($"Unable to remove item {taken.InventoryItemId!.Id}. Not found in inventory");
            return null;
        }

        if (owned.Quantity < taken.Quantity)
            World.Current.Log.Error($"Insufficient quantity of {owned.InventoryItemId!.Id} to remove {taken.Quantity}");

        return owned with { Quantity = Math.Max(0, owned.Quantity - taken.Quantity) };
    }

    private IObservable<EquipmentStateChangeResponse> Change(
        string path, InventoryItem item, string previousCharacter, string targetCharacter, string currency, int quantity)
    {
        var change = new EquipmentStateChange
        {
            EquippedAsset = item.ToAsset(),
            HostAssetId = targetCharacter,
            PreviousHostAssetId = previousCharacter,
            Quantity = quantity,
            CurrencyItemId = currency ?? "",
        };
        return Observable
            .Defer(() => server.Post<EquipmentStateChangeResponse>(path, new AllEquipmentStateChange { PlayerEquipmentStatus = { change } }))
            .Do(reply => inventoryRepository.Apply(reply, itemRepository));
    }
}

/// <summary>Takes over what a change of equipment did.</summary>
internal static class EquipmentReplies
{
    /// <summary>A success that names no change is none: an empty reply reads like one.</summary>
    public static void Apply(this IInventoryRepository inventory, EquipmentStateChangeResponse reply, IItemRepository items)
    {
        if (reply.Status == EquipmentStatus.Success && reply is not { AllPlayerEquipmentStatus.PlayerEquipmentStatus.Count: > 0, PlayerInventory: not null })
            reply.Status = EquipmentStatus.Failure;

        if (reply.Status != EquipmentStatus.Success)
            return;

        inventory.UpdateUnequippedItems(reply.PlayerInventory!.Assets.ToInventoryItems(items));
        inventory.UpdateEquippedItems(reply.AllPlayerEquipmentStatus.PlayerEquipmentStatus.SelectMany(change => Worn(change, items)));
    }

    private static IEnumerable<InventoryItem> Worn(EquipmentStateChange change, IItemRepository items)
    {
        foreach (var item in new[] { change.EquippedAsset }.ToInventoryItems(items))
        {
            item.IsEquipped = true;
            item.HostId = change.HostAssetId;
            yield return item;
        }
    }

    public static IEnumerable<T> WhereThere<T>(this IEnumerable<T?> source)
        where T : class => source.Where(value => value is not null)!;
}
