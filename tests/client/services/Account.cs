using System.Reactive.Disposables;
using Borvane.Client.Progression;
using Borvane.Client.Services;
using Borvane.Client.Services.Offline;
using Borvane.Engine;
using Borvane.Game.Core;
using Borvane.Protocol.Assets;
using Mixed;
using WQZ;

namespace Borvane.Tests.Client.Services;

/// <summary>The client's side of a player's account, with or without a scripted backend.</summary>
public sealed class Account : IDisposable
{
    private readonly CompositeDisposable disposables = [];

    public Account(bool isOffline, int seed = 1)
    {
        World = new(new WorldOptions { Content = GameContent.All, Seed = seed, StartUtc = new(2026, 12, 24, 14, 30, 0, DateTimeKind.Utc) });
        World.Log.Written += line => Lines.Add(line.Text);
        World.Run(() =>
        {
            Items = World.Assets.Get<ItemRepository>("items");
            Register<IItemRepository>(Items);
            Register<IQuestRepository>(World.Assets.Get<QuestRepository>("quests"));
            Register(World.Assets.Get<QuestsConfig>("quests"));
            Register<IQuestClientRepository>(World.Assets.Get<QuestClientRepository>("quest_texts"));
            Register<ISeasonPassRepository>(World.Assets.Get<SeasonPassRepository>("seasons"));
            Register(World.Assets.All<SeasonPassConfig>().Single());
            Session.AuthorizationId.Value = "key";
            Register(Session);
            Register(Match);
            Register(new PlayerLoadOutSelectionModel(Session.ConnectedAccount, Session.SessionId));
            Register<ISaveService>(new SaveService());
            Register<IPlayerSessionModel>(Progress = new PlayerSessionModel());
            Register<IInventoryRepository>(Bag = new InventoryRepository(Progress));
            if (isOffline)
                RegisterOfflineServices();
            else
                RegisterServices();
        });
    }

    public World World { get; }

    public ScriptedWeb Web { get; } = new();

    public List<string> Lines { get; } = [];

    public SessionModel Session { get; } = new();

    public MatchSessionModel Match { get; } = new();

    public ItemRepository Items { get; private set; } = null!;

    public PlayerSessionModel Progress { get; private set; } = null!;

    public InventoryRepository Bag { get; private set; } = null!;

    public T Get<T>() => World.Run(ServiceLocator.Resolve<T>);

    /// <summary>Returns how many of an item are in the bag.</summary>
    public int Count(string item) => World.Run(() => Bag.UnequippedItems.FirstOrDefault(owned => owned.ItemData!.Id == item)?.Quantity ?? 0);

    /// <summary>Sets how many of an item are in the bag.</summary>
    public InventoryItem Own(string item, int quantity = 1) => World.Run(() =>
    {
        var owned = Bag.FindByItemId(item) ?? Items[item].GenerateEmbeddedAsset(1).ToInventoryItem(Items[item]);
        var counted = owned with { Quantity = quantity };
        Bag.UpdateUnequippedItem(counted, notify: true);
        return counted;
    });

    /// <summary>Returns an owned item as a message of the backend.</summary>
    public Asset Describe(InventoryItem item, int quantity = 1) => World.Run(() => item.ToAsset((uint)quantity));

    /// <summary>Sends a request, and advances the time until it is answered.</summary>
    public T Await<T>(Func<IObservable<T>> ask)
    {
        var answers = new List<T>();
        Exception? failure = null;
        World.Run(() => ask().Subscribe(answers.Add, error => failure = error));
        for (var step = 0; step < 80 && answers.Count == 0 && failure is null; step++)
            World.Step(0.1);

        return failure is null ? Assert.Single(answers) : throw failure;
    }

    public void Dispose()
    {
        disposables.Dispose();
        World.Dispose();
    }

    private static void Register<T>(T service) => ServiceLocator.Register(service);

    private void RegisterOfflineServices()
    {
        var progression = World.Assets.All<PlayerProgressionData>().Single();
        Register<IApiService>(new EmbeddedApiService());
        Register<ICraftingService>(new EmbeddedCraftingService());
        Register<IQuestService>(new EmbeddedQuestService());
        Register<IShopService>(new ShopService(new EmbeddedBorvaneShopService()));
        Register<IInventoryService>(new EmbeddedInventoryService(Items, Bag));
        Register<ISeasonPassService>(new EmbeddedSeasonPassService(ServiceLocator.Resolve<ISeasonPassRepository>(), Bag, Items, disposables));
        Register<IPlayerProgressionService>(new EmbeddedPlayerProgressionService(progression, Bag, Items));
        Register<IDailyRewardService>(new EmbeddedDailyRewardService(Items, Bag));
    }

    private void RegisterServices()
    {
        var progression = World.Assets.All<PlayerProgressionData>().Single();
        var profile = new Profile { MetaServer = new() { Hostname = "backend", Port = 1 } };
        Register<IApiService>(new ApiService(Web, profile));
        Register<ICraftingService>(new CraftingService(Web, profile));
        Register<IQuestService>(new QuestService(Web, profile));
        Register<IShopService>(new ShopService(new BorvaneShopService(Web, profile)));
        Register<IInventoryService>(new InventoryService(Web, Items, Bag));
        Register<ISeasonPassService>(new SeasonPassService(ServiceLocator.Resolve<ISeasonPassRepository>(), Web, profile, disposables, Bag, Items));
        Register<IPlayerProgressionService>(new PlayerProgressionService(Web, Items, Bag, progression));
        Register<IDailyRewardService>(new DailyRewardService(Web, profile, Items, Bag));
    }
}
