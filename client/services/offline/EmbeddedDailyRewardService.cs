using Borvane.Game.Core;
using Borvane.Protocol.Ads;
using Google.Protobuf.WellKnownTypes;

namespace Borvane.Client.Services.Offline;

/// <summary>The daily gift without a backend: four a day, until midnight UTC.</summary>
public sealed class EmbeddedDailyRewardService(IItemRepository itemRepository, IInventoryRepository inventoryRepository) : IDailyRewardService
{
    private const double NETWORK_DELAY = 0.2;
    private const int DAILY_AD_ALLOWANCE = 4;

    private readonly DailyRewardHandler dailyRewardHandler = new(itemRepository, inventoryRepository);
    private int adAllowance;
    private Timestamp? nextRefreshTime;

    public IReadOnlyReactiveProperty<RewardedAdInfo?> RewardedAdInfoResponse => dailyRewardHandler.RewardedAdInfoResponse;

    public IObservable<RewardedAdInfo> FetchDailyRewardData() => Observable.Defer(() =>
    {
        CheckNextRefreshTime();
        return World.Current.After(NETWORK_DELAY).Select(_ => Info(nextRefreshTime)).Do(dailyRewardHandler.HandleRewardedAdInfoResponse);
    });

    public IObservable<RandomRewardedAdResponse> ClaimDailyReward() => Observable.Defer(() =>
    {
        CheckNextRefreshTime();
        var reply = new RandomRewardedAdResponse { RewardedAdStatus = RewardedAdState.RewardFailure };
        if (adAllowance > 0)
        {
            adAllowance--;
            reply.RewardedAdStatus = RewardedAdState.RewardSuccess;
            DropTableUtility.GetAssetsFromDropTable(reply.Rewards, itemRepository.DailyRewardDropTable);
            reply.RewardedAdInfo = Info(Timestamp.FromDateTime(World.Current.Clock.UtcNow));
        }
        else
        {
            reply.RewardedAdInfo = Info(nextRefreshTime);
        }

        return Observable.Return(reply).Do(dailyRewardHandler.HandleRandomRewardedAdResponse);
    });

    private RewardedAdInfo Info(Timestamp? next) =>
        new() { RewardedAdType = RewardedAdType.TypeDailyAd, NextRefreshTime = next, RemainingAdAllowance = (uint)adAllowance };

    private void CheckNextRefreshTime()
    {
        var midnight = Timestamp.FromDateTime(DateTime.SpecifyKind(World.Current.Clock.UtcNow.Date.AddDays(1), DateTimeKind.Utc));
        if (midnight.Equals(nextRefreshTime))
            return;

        adAllowance = DAILY_AD_ALLOWANCE;
        nextRefreshTime = midnight;
    }
}
