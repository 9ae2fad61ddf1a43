using Borvane.Client.Heroes;
using Borvane.Client.Progression;
using Borvane.Game.Core;
using Borvane.Protocol.Assets;
using Borvane.Protocol.Inventory;
using Borvane.Protocol.Platform.Inventory;

namespace Borvane.Client.Services;

/// <summary>Loads and changes the player's inventory.</summary>
public interface IInventoryService
{
    IObservable<Unit> FetchInventory();

    IReadOnlyReactiveProperty<IReadOnlyList<InventoryItem>> Inventory { get; }

    IObservable<Unit> AddItems(IEnumerable<InventoryItem> items);

    /// <summary>Subtracts each item's quantity from what the player has.</summary>
    IObservable<Unit> RemoveItems(IEnumerable<InventoryItem> items);

    /// <summary>Equips a hero with the first item, which may be unequipped or worn by another hero.</summary>
    /// <param name="currency">The currency to pay with; empty if it costs nothing.</param>
    IObservable<EquipmentStateChangeResponse> EquipItems(
        IEnumerable<InventoryItem> items, string previousCharacter, string targetCharacter, string currency, int quantity);

    /// <summary>Takes the first item off a hero.</summary>
    IObservable<EquipmentStateChangeResponse> UnEquipItems(IEnumerable<InventoryItem> items, string targetCharacter, string currency, int quantity);
}

/// <inheritdoc cref="IInventoryService"/>
public sealed class InventoryService(IWebService webService, IItemRepository itemRepository, IInventoryRepository inventoryRepository) : IInventoryService
{
    private readonly BackendClient server = new(webService, ProfileLoader.GetProfile().MetaServer, "/api/v1/inventory");
    private readonly IPlayerSessionModel playerSessionModel = ServiceLocator.Resolve<IPlayerSessionModel>();

    /// <summary>The number of the last request, and that of the newest one that was answered.</summary>
    private int asked;

    private int answered;

    public IReadOnlyReactiveProperty<IReadOnlyList<InventoryItem>> Inventory => inventoryRepository.Inventory;

    public IObservable<Unit> FetchInventory() => Observable.Defer(() =>
    {
        var question = ++asked;
        return server.Get<InventoryResponse>("/get-full")
            .Select(Owned)
            .SelectMany(owned => server.Get<GetFullEquipmentResponse>("/get-full-equipment").Select(reply => (owned, worn: Worn(reply))))
            .Do(reply =>
            {
                // An older request may be answered after a newer one.
                if (question < answered)
                    return;

                answered = question;
                Take(reply.owned, reply.worn);
            })
            .AsUnit();
    });

    public IObservable<Unit> AddItems(IEnumerable<InventoryItem> items) => Observable.Defer(() =>
    {
        var request = new AddAssetsRequest { Assets = { items.Select(item => item.ToAsset()) } };
        return server.Change<InventoryResponse>("/item/add", request).Select(reply =>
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

    /// <summary>Replaces all items.</summary>
    public void SaveInventory(IReadOnlyList<InventoryItem> items) => inventoryRepository.SetRepository(items);

    private static IEnumerable<Asset> Owned(InventoryResponse reply) => reply is { Status: Status.Success, PlayerInventory: { } owned }
        ? owned.Assets
        : throw new RefusedReplyException($"The backend returned no inventory: {reply.Status}.");

    private static IEnumerable<PlayerEquippedItem> Worn(GetFullEquipmentResponse reply) =>
        reply is { Status: EquipmentStatus.Success, AllPlayerEquipment: { } worn }
            ? worn.EquippedItems
            : throw new RefusedReplyException($"The backend returned no equipment: {reply.Status}.");

    /// <summary>The recipes for perks. Every player has them, so the backend doesn't list them.</summary>
    private IEnumerable<InventoryItem> PerkRecipes() =>
        from recipe in itemRepository.Values.OfType<BlueprintData>()
        where recipe is { RecipeType: RecipeType.RecipePerk, TokenFungibility: TokenFungibility.Fungible }
            && recipe.ItemCollection.CollectionType == CollectionType.OffChainBlueprint
        select recipe.ToInventoryItem(itemRepository, 1);

    /// <summary>
    /// Levels and experience of the account and the seasons. They come with the progress, and the backend may not list them here.
    /// </summary>
    private IEnumerable<InventoryItem> Levels()
    {
        var levels = new HashSet<ItemData>();
        if (ServiceLocator.TryResolve<IPlayerProgressionData>(out var account))
            levels.UnionWith([account.LevelCurrency, account.PathRewardsCurrencyRequirement.CurrencyItemData]);

        if (ServiceLocator.TryResolve<ISeasonPassRepository>(out var seasons))
        {
            levels.UnionWith(seasons.Values.Select(season => season.LevelCurrencyItemData));
            levels.UnionWith(seasons.Values.Select(season => season.CurrencyRequirementData.CurrencyItemData));
        }

        return inventoryRepository.UnequippedItems.Where(item => levels.Contains(item.ItemData!));
    }

    /// <summary>
    /// Replaces the inventory with the backend's unequipped and equipped items. An item that is listed twice counts once.
    /// </summary>
    private void Take(IEnumerable<Asset> owned, IEnumerable<PlayerEquippedItem> worn)
    {
        var bag = owned.Where(asset => asset.Quantity != 0).ToInventoryItems(itemRepository);
        var onHeroes = worn
            .Where(each => each.EquippedAsset is { Quantity: > 0 })
            .SelectMany(each => EquipmentReplies.Wear(each.EquippedAsset, each.HostAssetId, itemRepository));
        InventoryItem[] items = [.. bag.Concat(PerkRecipes()).Concat(Levels()).Concat(onHeroes).DistinctBy(item => (item.HostId, item.InventoryItemId))];

        // Usually nothing has changed, and then subscribers are not notified.
        if (items.Select(Describe).ToHashSet().SetEquals(inventoryRepository.Inventory.Value.Select(Describe)))
            return;

        playerSessionModel.RemoveAllGadgetsForAllCharacters();
        playerSessionModel.RemoveAllPerksForAllCharacters(save: true);
        SaveInventory(items);
        foreach (var wearing in items.Where(item => item.IsEquipped).ToLookup(item => (item.HostId, IsGadget: IsGadget(item))))
        {
            if (wearing.Key.IsGadget)
                playerSessionModel.UpdateCharacterEquippedGadget(wearing.Key.HostId!, isEquipping: true);
            else
                playerSessionModel.UpdateCharacterEquippedPerks(wearing.Key.HostId!, isEquipping: true);
        }

        StarterLoadOut.Renew();
    }

    private static bool IsGadget(InventoryItem item) => item.ItemData!.ItemCollection.CollectionType == CollectionType.Gadget;

    /// <summary>All that can change about an owned item.</summary>
    private static (InventoryItemId? Id, int Quantity, string? Host, string Rolled) Describe(InventoryItem item) => (
        item.InventoryItemId,
        item.Quantity,
        item.HostId,
        item is InventoryItemCharacter hero
            ? $"{hero.HeroAbilityId} {hero.SupportAbilityId} {string.Join(' ', hero.DynamicAttributes?.Select(static stat => stat.BaseValue) ?? [])}"
            : "");

    /// <summary>
    /// An owned item with the quantity that remains after the removal. The backend takes that as the new count.
    /// </summary>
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
            .Defer(() => server.Change<EquipmentStateChangeResponse>(path, new AllEquipmentStateChange { PlayerEquipmentStatus = { change } }))
            .RefuseIf(static reply => reply.Status == EquipmentStatus.Success
                && reply is not { AllPlayerEquipmentStatus.PlayerEquipmentStatus.Count: > 0, PlayerInventory: not null })
            .Do(reply => inventoryRepository.Apply(reply, itemRepository));
    }
}

/// <summary>Applies the backend's replies to changes of equipment.</summary>
internal static class EquipmentReplies
{
    public static void Apply(this IInventoryRepository inventory, EquipmentStateChangeResponse reply, IItemRepository items)
    {
        if (reply.Status != EquipmentStatus.Success)
            return;

        inventory.UpdateUnequippedItems(reply.PlayerInventory!.Assets.ToInventoryItems(items));
        inventory.UpdateEquippedItems(reply.AllPlayerEquipmentStatus.PlayerEquipmentStatus
            .SelectMany(change => Wear(change.EquippedAsset, change.HostAssetId, items)));
    }

    /// <summary>Converts an asset to an item that the hero wears. Returns nothing if the asset is unknown.</summary>
    public static IEnumerable<InventoryItem> Wear(Asset asset, string hero, IItemRepository items)
    {
        foreach (var item in new[] { asset }.ToInventoryItems(items))
        {
            item.IsEquipped = true;
            item.HostId = hero;
            yield return item;
        }
    }

    public static IEnumerable<T> WhereThere<T>(this IEnumerable<T?> source)
        where T : class => source.Where(value => value is not null)!;
}
