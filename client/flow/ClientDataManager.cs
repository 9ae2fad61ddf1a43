using Borvane.Client.Inventory;
using Borvane.Client.Match.Texts;
using Borvane.Client.Progression;
using Borvane.Client.Season;
using Borvane.Client.Services;
using Borvane.Client.Services.Offline;
using Borvane.Game.Core;

namespace Borvane.Client.Flow;

/// <summary>Registers the data about items, heroes and seasons that only the client has, and the services that need it.</summary>
public sealed class ClientDataManager : Singleton<ClientDataManager>
{
    private readonly CompositeDisposable disposables = [];

    protected override void Started()
    {
        if (Instance != this)
            return;

        var assets = World.Assets;
        Register<IHeroClassClientRepository>(assets.Get<HeroClassClientRepository>("hero_class_texts"));
        Register<IWeaponUiRepository>(assets.Get<WeaponUiRepository>("weapon_texts"));
        Register<IAbilityUiRepository>(assets.Get<AbilityUiRepository>("ability_texts"));
        Register<IItemRarityClientRepository>(assets.All<ItemRarityClientRepository>().Single());
        Register<IItemClientRepository>(assets.All<ItemClientRepository>().Single());
        Register<IQuestClientRepository>(assets.Get<QuestClientRepository>("quest_texts"));
        Register<ISeasonPassRepository>(assets.Get<SeasonPassRepository>("seasons"));
        Register<ISeasonPassClientRepository>(assets.Get<SeasonPassClientRepository>("season_texts"));
        Register<IPathRewardsRepository>(assets.All<PathRewardsRepository>().Single());
        Register(assets.All<SeasonPassConfig>().Single());
        Register<IPlayerProgressionData>(assets.All<PlayerProgressionData>().Single());
        if (ProfileLoader.IsEmbedded(ProfileLoader.GetProfile()))
            RegisterOfflineServices();
        else
            RegisterServices();
    }

    protected override void Destroyed()
    {
        disposables.Dispose();
        base.Destroyed();
    }

    private static void Register<T>(T service) => ServiceLocator.Register(service);

    private static T Resolve<T>() => ServiceLocator.Resolve<T>();

    private void RegisterOfflineServices()
    {
        var items = Resolve<IItemRepository>();
        var bag = Resolve<IInventoryRepository>();
        Register<IInventoryService>(new EmbeddedInventoryService(items, bag));
        Register<ISeasonPassService>(new EmbeddedSeasonPassService(Resolve<ISeasonPassRepository>(), bag, items, disposables));
        Register<IPlayerProgressionService>(new EmbeddedPlayerProgressionService(Resolve<IPlayerProgressionData>(), bag, items));
        Register<IDailyRewardService>(new EmbeddedDailyRewardService(items, bag));
    }

    private void RegisterServices()
    {
        var items = Resolve<IItemRepository>();
        var bag = Resolve<IInventoryRepository>();
        var web = Resolve<IWebService>();
        var profile = ProfileLoader.GetProfile();
        Register<IInventoryService>(new InventoryService(web, items, bag));
        Register<ISeasonPassService>(new SeasonPassService(Resolve<ISeasonPassRepository>(), web, profile, disposables, bag, items));
        Register<IPlayerProgressionService>(new PlayerProgressionService(web, items, bag, Resolve<IPlayerProgressionData>()));
        Register<IDailyRewardService>(new DailyRewardService(web, profile, items, bag));
    }
}
