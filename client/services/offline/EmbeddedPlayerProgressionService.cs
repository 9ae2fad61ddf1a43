using Borvane.Client.Progression;
using Borvane.Game.Core;
using Borvane.Protocol.Progression;

namespace Borvane.Client.Services.Offline;

/// <summary>The account's level without a backend, computed from the player's inventory.</summary>
public sealed class EmbeddedPlayerProgressionService(
    IPlayerProgressionData playerProgressionData, IInventoryRepository inventoryRepository, IItemRepository itemRepository) : IPlayerProgressionService
{
    private const double NETWORK_DELAY = 0.2;

    private readonly PlayerProgressionHandler playerProgressionHandler = new(playerProgressionData, inventoryRepository, itemRepository);
    private readonly List<uint> pathRewardsClaimedIndexes = [];

    public IReadOnlyReactiveProperty<IReadOnlyList<uint>> ClaimRewardsIndexes => playerProgressionHandler.ClaimRewardsIndexes;

    public IReadOnlyReactiveProperty<PlayerProgressionResponse?> PlayerProgression => playerProgressionHandler.PlayerProgressionResponse;

    private List<uint> Table => playerProgressionData.PathRewardsCurrencyRequirement.CurrencyRequirements;

    public IObservable<PlayerProgressionResponse> FetchPlayerProgression() => World.Current.After(NETWORK_DELAY)
        .Select(_ => new PlayerProgressionResponse
        {
            Level = (uint)playerProgressionHandler.GetLevel(),
            Experience = (uint)playerProgressionHandler.GetCurrentXp(),
            ClaimedIndexes = { pathRewardsClaimedIndexes },
        })
        .Do(playerProgressionHandler.HandlePlayerProgressionResponse);

    public IObservable<LevelUpResponse> LevelUp(LevelUpRequest levelUpRequest) => World.Current.After(NETWORK_DELAY)
        .Select(_ => Decide(levelUpRequest))
        .Do(playerProgressionHandler.HandleLevelUpResponse);

    public IObservable<ClaimRewardResponse> ClaimPlayerProgressionReward(ClaimPlayerProgressionRewardRequest claimRequest) => PathRewardUtility
        .ClaimPathRewards(
            (uint)playerProgressionHandler.GetLevel(), claimRequest.RewardIndex, pathRewardsClaimedIndexes, playerProgressionData.PathRewards.PathRewardList)
        .Do(playerProgressionHandler.HandleClaimRewardResponse);

    public void GetLevelAndTotalXp(out int level, out int totalXp) => playerProgressionHandler.GetLevelAndTotalXp(out level, out totalXp);

    public bool CanLevelUp(out int currentLevel, out int level) => playerProgressionHandler.CanLevelUp(out currentLevel, out level);

    public IObservable<ClaimAllRewardsResponse> ClaimUnclaimedRewards() => ServiceLocator.Resolve<ISeasonPassService>()
        .ClaimUnclaimedRewards()
        .Do(playerProgressionHandler.HandleUnclaimRewardResponse);

    private LevelUpResponse Decide(LevelUpRequest request)
    {
        playerProgressionHandler.GetLevelAndTotalXp(out var level, out var total);
        LevelUpResponse Refuse(LevelUpStatus status, int stays) => new() { FromLevel = (uint)level, ToLevel = (uint)stays, Status = status };

        if (request.FromLevel != level || request.ToLevel == 0 || request.ToLevel < request.FromLevel || request.ToLevel > Table.Count)
            return Refuse(LevelUpStatus.LevelUnknownError, level);

        if (level >= Table.Count)
            return Refuse(LevelUpStatus.AlreadyMaxLevel, Table.Count);

        var needed = Table[(int)request.ToLevel - 1];
        if (total < needed)
            return Refuse(LevelUpStatus.LevelInsufficientRequirement, level);

        // Experience that is left over counts for the next level. After the last level there is none.
        var left = request.ToLevel == Table.Count ? 0 : Math.Max(0, total - (int)needed);
        return new() { FromLevel = (uint)level, ToLevel = request.ToLevel, Experience = (uint)left };
    }
}
