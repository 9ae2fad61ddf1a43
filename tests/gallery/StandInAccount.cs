using System.Reactive;
using System.Reactive.Linq;
using Borvane.Client.Heroes;
using Borvane.Client.Inventory;
using Borvane.Client.Match.Texts;
using Borvane.Client.Progression;
using Borvane.Client.Services;
using Borvane.Client.Services.Offline;
using Borvane.Client.Ui;
using Borvane.Engine;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using Borvane.Protocol.Platform.Inventory;
using WQZ;

namespace Borvane.Tests.Gallery;

/// <summary>A player with items, for screens that show the inventory. Requests to a backend have no effect.</summary>
public static class StandInAccount
{
    /// <summary>Registers all services that such screens need, and gives the player some of everything.</summary>
    /// <param name="count">The number of items, if set: they repeat as needed.</param>
    public static IInventoryRepository Register(int? count = null)
    {
        var assets = World.Current.Assets;
        Add<ISaveService>(new SaveService());
        var progress = new PlayerSessionModel();
        Add<IPlayerSessionModel>(progress);
        Add<IFtueService>(new FtueService(progress));
        Add<IItemRepository>(assets.All<ItemRepository>().First());
        Add<IAbilityRepository>(assets.Get<AbilityRepository>("abilities"));
        Add<IPerkRepository>(assets.All<PerkRepository>().Single());
        Add<IAbilityUiRepository>(assets.Get<AbilityUiRepository>("ability_texts"));
        Add<IHeroClassClientRepository>(assets.Get<HeroClassClientRepository>("hero_class_texts"));
        Add<IItemRarityClientRepository>(assets.All<ItemRarityClientRepository>().Single());
        Add<IItemClientRepository>(assets.All<ItemClientRepository>().Single());
        Add(new PlatformModel());
        Add(new ErrorMessageBroker());
        Add(new ObjectPool<InventoryItemViewModel>(() => new()));
        Add(new ObjectPool<HeroRosterProfileViewModel>(() => new()));
        Add(new ObjectPool<RedDotNotificationItemViewModel>(() => new()));
        var bag = new InventoryRepository(progress);
        Add<IInventoryRepository>(bag);
        Add<IInventoryService>(new StandInInventory(bag));
        Add<ICraftingService>(new EmbeddedCraftingService());

        var items = ServiceLocator.Resolve<IItemRepository>().Values
            .Where(item => item is AbilityItemData or BlueprintData or PartsData or CharacterItemData)
            .ToArray();
        bag.SetRepository(Enumerable.Range(0, count ?? items.Length).Select(i => Own(items[i % items.Length], (ulong)i)));
        var heroes = new PlayerLoadOutSelectionModel(new ReactiveProperty<string>(""), new ReactiveProperty<string>(""));
        heroes.SetSelectedHero(bag.Inventory.Value.First(item => item.ItemData is CharacterItemData), null);
        Add(heroes);
        return bag;
    }

    private static void Add<T>(T service) => ServiceLocator.Register(service);

    private static InventoryItem Own(ItemData data, ulong number)
    {
        var id = new InventoryItemId { CollectionAddress = $"{data.ItemCollection.CollectionType}".ToLowerInvariant(), TokenId = number };
        return data switch
        {
            AbilityItemData ability => new InventoryItemAbility { InventoryItemId = id, Quantity = 2, AbilityItemData = ability },
            BlueprintData blueprint => new InventoryItemBluePrint { InventoryItemId = id, Quantity = 2, BlueprintData = blueprint },
            PartsData parts => new InventoryItemParts { InventoryItemId = id, Quantity = 340, PartsData = parts },
            CharacterItemData hero => new InventoryItemCharacter { InventoryItemId = id, Quantity = 1, CharacterItemData = hero },
            _ => throw new ArgumentException($"The gallery's account can't own {data}."),
        };
    }

    public sealed class StandInInventory(IInventoryRepository bag) : IInventoryService
    {
        /// <summary>Seconds that fetching the inventory takes.</summary>
        public double Delay { get; set; }

        public IReadOnlyReactiveProperty<IReadOnlyList<InventoryItem>> Inventory => bag.Inventory;

        public IObservable<Unit> FetchInventory() => Delay > 0 ? World.Current.After(Delay).AsUnit() : Observable.Return(Unit.Default);

        public IObservable<Unit> AddItems(IEnumerable<InventoryItem> items) => Observable.Never<Unit>();

        public IObservable<Unit> RemoveItems(IEnumerable<InventoryItem> items) => Observable.Never<Unit>();

        public IObservable<EquipmentStateChangeResponse> EquipItems(
            IEnumerable<InventoryItem> items, string previousCharacter, string targetCharacter, string currency, int quantity) =>
            Observable.Never<EquipmentStateChangeResponse>();

        public IObservable<EquipmentStateChangeResponse> UnEquipItems(
            IEnumerable<InventoryItem> items, string targetCharacter, string currency, int quantity) =>
            Observable.Never<EquipmentStateChangeResponse>();
    }
}
