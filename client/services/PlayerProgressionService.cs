using Borvane.Client.Progression;
using Borvane.Game.Core;
using Borvane.Protocol.Progression;

namespace Borvane.Client.Services;

/// <summary>The account's level, and the rewards for it.</summary>
public interface IPlayerProgressionService
{
    IObservable<PlayerProgressionResponse> FetchPlayerProgression();

    IObservable<LevelUpResponse> LevelUp(LevelUpRequest levelUpRequest);

    IObservable<ClaimRewardResponse> ClaimPlayerProgressionReward(ClaimPlayerProgressionRewardRequest claimRequest);

    /// <inheritdoc cref="PlayerProgressionHandler.CanLevelUp"/>
    bool CanLevelUp(out int currentLevel, out int level);

    IReadOnlyReactiveProperty<IReadOnlyList<uint>> ClaimRewardsIndexes { get; }

    IReadOnlyReactiveProperty<PlayerProgressionResponse?> PlayerProgression { get; }

    /// <summary>Claims the rewards from seasons that have ended, and puts them into the inventory.</summary>
    IObservable<ClaimAllRewardsResponse> ClaimUnclaimedRewards();
}

/// <inheritdoc cref="IPlayerProgressionService"/>
public sealed class PlayerProgressionService(
    IWebService webService, IItemRepository itemRepository, IInventoryRepository inventoryRepository, IPlayerProgressionData playerProgressionData)
    : IPlayerProgressionService
{
    private readonly BackendClient server = new(webService, ProfileLoader.GetProfile().MetaServer, "/api/v1/playerprogression");
    private readonly PlayerProgressionHandler playerProgressionHandler = new(playerProgressionData, inventoryRepository, itemRepository);

    public IReadOnlyReactiveProperty<IReadOnlyList<uint>> ClaimRewardsIndexes => playerProgressionHandler.ClaimRewardsIndexes;

    public IReadOnlyReactiveProperty<PlayerProgressionResponse?> PlayerProgression => playerProgressionHandler.PlayerProgressionResponse;

    public IObservable<PlayerProgressionResponse> FetchPlayerProgression() =>
        server.Get<PlayerProgressionResponse>("/progress").Do(reply =>
        {
            // An empty reply looks like the progress of a new player. Levels never go down, so it is ignored.
            if (reply.Level == 0 && PlayerProgression.Value?.Level > 0)
                throw new RefusedReplyException("The backend returned no player level.");

            playerProgressionHandler.HandlePlayerProgressionResponse(reply);
        });

    public IObservable<LevelUpResponse> LevelUp(LevelUpRequest levelUpRequest) => server
        .Post<LevelUpResponse>("/levelup", levelUpRequest)
        .Do(reply =>
        {
            // An empty reply looks like a success that leads to no level.
            if (reply is { Status: LevelUpStatus.LevelSuccess, ToLevel: 0 })
                reply.Status = LevelUpStatus.LevelUnknownError;

            playerProgressionHandler.HandleLevelUpResponse(reply);
        });

    public IObservable<ClaimRewardResponse> ClaimPlayerProgressionReward(ClaimPlayerProgressionRewardRequest claimRequest) => server
        .Change<ClaimRewardResponse>("/claim", claimRequest)
        .RefuseIf(static reply => reply is { Status: ClaimRewardStatus.Success, RewardItems.Count: 0 })
        .Do(playerProgressionHandler.HandleClaimRewardResponse);

    public bool CanLevelUp(out int currentLevel, out int level) => playerProgressionHandler.CanLevelUp(out currentLevel, out level);

    public IObservable<ClaimAllRewardsResponse> ClaimUnclaimedRewards() => ServiceLocator.Resolve<ISeasonPassService>()
        .ClaimUnclaimedRewards()
        .Do(playerProgressionHandler.HandleUnclaimRewardResponse);
}
