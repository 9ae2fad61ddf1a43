using Borvane.Game.Core;
using Borvane.Protocol.Ads;
using Mixed;

namespace Borvane.Client.Services;

/// <summary>The daily gift for a watched video.</summary>
public interface IDailyRewardService
{
    /// <summary>How many gifts are left today, and when there are new ones. Null before the first answer.</summary>
    IReadOnlyReactiveProperty<RewardedAdInfo?> RewardedAdInfoResponse { get; }

    IObservable<RewardedAdInfo> FetchDailyRewardData();

    IObservable<RandomRewardedAdResponse> ClaimDailyReward();
}

/// <summary>Puts the daily gift's rewards into the inventory, and keeps how many gifts are left.</summary>
public sealed class DailyRewardHandler(IItemRepository itemRepository, IInventoryRepository inventoryRepository)
{
    private readonly ReactiveProperty<RewardedAdInfo?> rewardedAdInfoResponse = new();

    public IReadOnlyReactiveProperty<RewardedAdInfo?> RewardedAdInfoResponse => rewardedAdInfoResponse;

    public void HandleRewardedAdInfoResponse(RewardedAdInfo? response) => rewardedAdInfoResponse.Value = response;

    public void HandleRandomRewardedAdResponse(RandomRewardedAdResponse response)
    {
        if (response.RewardedAdStatus == RewardedAdState.RewardSuccess)
            inventoryRepository.AddItems(response.Rewards.ToInventoryItems(itemRepository), notify: true);

        HandleRewardedAdInfoResponse(response.RewardedAdInfo);
    }
}

/// <inheritdoc cref="IDailyRewardService"/>
public sealed class DailyRewardService(IWebService webService, Profile profile, IItemRepository itemRepository, IInventoryRepository inventoryRepository)
    : IDailyRewardService
{
    private readonly BackendClient server = new(webService, profile.MetaServer, "/api/v1/rewards/daily");
    private readonly DailyRewardHandler dailyRewardHandler = new(itemRepository, inventoryRepository);

    public IReadOnlyReactiveProperty<RewardedAdInfo?> RewardedAdInfoResponse => dailyRewardHandler.RewardedAdInfoResponse;

    public IObservable<RewardedAdInfo> FetchDailyRewardData() => server
        .Post<RewardedAdInfo>("/info", new GetRewardedAdInfoRequest { RewardedAdType = RewardedAdType.TypeDailyAd })
        .Do(dailyRewardHandler.HandleRewardedAdInfoResponse);

    public IObservable<RandomRewardedAdResponse> ClaimDailyReward()
    {
        var table = ServiceLocator.Resolve<IItemRepository>().DailyRewardDropTable.Id;
        return server
            .Change<RandomRewardedAdResponse>("/claim", new RandomRewardedAdRequest { RewardedAdType = RewardedAdType.TypeDailyAd, DropTableId = table })
            .Do(dailyRewardHandler.HandleRandomRewardedAdResponse);
    }
}
