using Borvane.Client.Progression;
using Borvane.Game.Core;
using Borvane.Protocol.Assets;
using Borvane.Protocol.Inventory;
using Borvane.Protocol.Progression;
using Google.Protobuf.WellKnownTypes;
using PathRewards = Borvane.Game.Core.PathRewards;
using SeasonPass = Borvane.Game.Core.SeasonPass;

namespace Borvane.Client.Services.Offline;

/// <summary>A season without a backend: the current one by its dates. If there is none, the first one runs for a day from now.</summary>
public sealed class EmbeddedSeasonPassService : ISeasonPassService
{
    private const double NETWORK_DELAY = 1;

    private readonly ISeasonPassRepository seasonPassRepository;
    private readonly IInventoryRepository inventoryRepository;
    private readonly IItemRepository itemRepository;
    private readonly SeasonEnd end;
    private readonly ReactiveProperty<SeasonPassConfigResponse?> seasonPassConfig = new();
    private readonly ReactiveProperty<SeasonPassProgressResponse?> seasonPassProgressResponse = new();

    /// <summary>Rewards that the player has reached in ended seasons and not claimed.</summary>
    private readonly Dictionary<BorvaneAsset, uint> unclaimedRewardsDictionary = [];
    private SeasonPassProgressResponse embeddedSeasonPassProgress = null!;
    private SeasonPassConfigResponse embeddedSeasonPassConfigResponse = null!;

    public EmbeddedSeasonPassService(
        ISeasonPassRepository seasonPassRepository, IInventoryRepository inventoryRepository, IItemRepository itemRepository, CompositeDisposable disposables)
    {
        this.seasonPassRepository = seasonPassRepository;
        this.inventoryRepository = inventoryRepository;
        this.itemRepository = itemRepository;
        end = new(seasonPassProgressResponse, disposables);
        disposables.Add(end.IsAhead.Skip(1).WhereFalse().Subscribe(_ => GatherUnclaimed()));
        UpdateActiveSeason();
    }

    public IReadOnlyReactiveProperty<bool> HasActiveSeasonPass => end.IsAhead;

    public IReadOnlyReactiveProperty<SeasonPassProgressResponse?> SeasonPassProgress => seasonPassProgressResponse;

    public IReadOnlyReactiveProperty<SeasonPassConfigResponse?> SeasonPassConfig => seasonPassConfig;

    private SeasonPass? Season => seasonPassRepository.GetValueOrDefault(embeddedSeasonPassProgress.SeasonPassId);

    public IObservable<Unit> FetchSeasonPassConfig() => World.Current.After(NETWORK_DELAY)
        .Do(_ => seasonPassConfig.SetValueAndForceNotify(embeddedSeasonPassConfigResponse))
        .AsUnit();

    public IObservable<Unit> FetchSeasonPassProgress() => Observable.Defer(() =>
    {
        if (!HasActiveSeasonPass.Value)
            UpdateActiveSeason();

        return World.Current.After(NETWORK_DELAY).Do(_ => Publish()).AsUnit();
    });

    public IObservable<ClaimRewardResponse> ClaimSeasonPassPathReward(ClaimSeasonPassRewardRequest request)
    {
        var progress = embeddedSeasonPassProgress;
        if (request.Path == SeasonPassPath.Premium && !progress.PremiumPathPurchased)
            return Observable.Return(new ClaimRewardResponse { Status = ClaimRewardStatus.PathLocked });

        var (path, claimed) = request.Path switch
        {
            SeasonPassPath.Free => (Season?.FreePathRewards, progress.FreePathRewardsClaimedIndexes),
            SeasonPassPath.Premium => (Season?.PremiumPathRewards, progress.PremiumPathRewardsClaimedIndexes),
            _ => (null, progress.FreePathRewardsClaimedIndexes),
        };
        return PathRewardUtility.ClaimPathRewardAndAddToInventory(
            inventoryRepository, itemRepository, progress.SeasonPassLevel, request.RewardIndex, claimed, path?.PathRewardList);
    }

    public IObservable<SeasonPassPurchaseResponse> PurchaseSeasonPassPremium(SeasonPassPremiumPurchaseRequest request) => Observable.Defer(() =>
    {
        if (request.SeasonPassId != embeddedSeasonPassProgress.SeasonPassId)
            return Observable.Return(new SeasonPassPurchaseResponse { Status = SeasonPassPurchaseStatus.PurchaseInvalidSeasonPassId });

        var prices = embeddedSeasonPassConfigResponse.Config;
        return Observable.Return(Buy(prices.PremiumPrice, prices.PremiumPriceCurrencyId, () =>
        {
            embeddedSeasonPassProgress.PremiumPathPurchased = true;
            Publish();
        }));
    });

    public IObservable<SeasonPassPurchaseResponse> PurchaseSeasonPassCatchUp(SeasonPassCatchUpPurchaseRequest request) => Observable.Defer(() =>
    {
        var prices = embeddedSeasonPassConfigResponse.Config;
        return Observable.Return(Buy(prices.CatchUpPrice, prices.CatchUpPriceCurrencyId, () =>
        {
            embeddedSeasonPassProgress.SeasonPassProgress = 0;
            embeddedSeasonPassProgress.SeasonPassLevel++;
            CountInBag();
        }));
    });

    public IObservable<ClaimAllRewardsResponse> ClaimUnclaimedRewards() => Observable.Defer(() =>
    {
        var reply = new ClaimAllRewardsResponse();
        foreach (var (reward, quantity) in unclaimedRewardsDictionary)
        {
            if (itemRepository.TryGetValue(reward.Id, out var item))
                reply.RewardItems.Add(item.GenerateEmbeddedAsset(quantity));
        }

        unclaimedRewardsDictionary.Clear();
        embeddedSeasonPassProgress.OldPathRewardsToClaim.Clear();
        return World.Current.After(NETWORK_DELAY).Select(_ => reply);
    });

    private void Publish()
    {
        if (HasActiveSeasonPass.Value)
            RaiseLevel();

        CountInBag();
        seasonPassProgressResponse.SetValueAndForceNotify(embeddedSeasonPassProgress);
    }

    private void CountInBag()
    {
        if (Season is { } season)
            inventoryRepository.Count(season, embeddedSeasonPassProgress, itemRepository);
    }

    /// <summary>Raises the level if the player has enough experience. Quests put that into the inventory.</summary>
    private void RaiseLevel()
    {
        if (Season is not { } season)
            return;

        var progress = embeddedSeasonPassProgress;
        var table = season.CurrencyRequirementData.CurrencyRequirements;
        progress.SeasonPassProgress = (uint)inventoryRepository.CountOf(season.CurrencyRequirementData.CurrencyItemData);
        while (progress.SeasonPassProgress >= table.XpOfLevel((int)progress.SeasonPassLevel))
            progress.SeasonPassProgress -= (uint)table.XpOfLevel((int)progress.SeasonPassLevel++);
    }

    private void UpdateActiveSeason()
    {
        var now = new DateTimeOffset(World.Current.Clock.UtcNow).ToUnixTimeSeconds();
        var season = seasonPassRepository.Values.FirstOrDefault(each => each.StartEpochTime <= now && now < each.EndEpochTime);
        if (season is null)
        {
            season = seasonPassRepository.Values.First();
            season.StartEpochTime = (uint)now;
            season.EndEpochTime = (uint)(now + (long)TimeSpan.FromDays(1).TotalSeconds);
        }

        embeddedSeasonPassProgress = new()
        {
            SeasonPassId = season.Id,
            StartTime = new Timestamp { Seconds = season.StartEpochTime },
            EndTime = new Timestamp { Seconds = season.EndEpochTime },
            SeasonPassLevel = 1,
            OldPathRewardsToClaim = { unclaimedRewardsDictionary.Select(reward => new BorvaneAssetWithQuantity { Asset = reward.Key, Quantity = reward.Value }) },
        };
        embeddedSeasonPassConfigResponse = new()
        {
            SeasonPassId = season.Id,
            Config = ServiceLocator.Resolve<SeasonPassConfig>().Convert(),
        };
    }

    /// <summary>The reply has the new amount of the currency. The caller has to put it into the inventory.</summary>
    private SeasonPassPurchaseResponse Buy(uint price, string currency, Action grant)
    {
        if (!inventoryRepository.HasSufficientQuantity(currency, (int)price, out _, out _))
            return new() { Status = SeasonPassPurchaseStatus.PurchaseNotEnoughCurrency, PlayerInventory = new PlayerInventory() };

        grant();
        var purse = inventoryRepository.FindByItemId(currency)!;
        return new() { PlayerInventory = new PlayerInventory { Assets = { purse.ToAsset((uint)purse.Quantity - price) } } };
    }

    private void GatherUnclaimed()
    {
        if (Season is not { } season)
            return;

        var progress = embeddedSeasonPassProgress;
        Gather(season.FreePathRewards, progress.FreePathRewardsClaimedIndexes);
        if (progress.PremiumPathPurchased)
            Gather(season.PremiumPathRewards, progress.PremiumPathRewardsClaimedIndexes);
    }

    private void Gather(PathRewards path, IList<uint> claimed)
    {
        for (var i = 0u; i < Math.Min(embeddedSeasonPassProgress.SeasonPassLevel, path.PathRewardList.Count); i++)
        {
            if (claimed.Contains(i))
                continue;

            var reward = path.PathRewardList[(int)i];
            var asset = reward.ItemData.ToBorvaneAsset(populateItemData: true, populateAssetPath: true);
            unclaimedRewardsDictionary[asset] = unclaimedRewardsDictionary.GetValueOrDefault(asset) + reward.Quantity;
        }
    }
}
