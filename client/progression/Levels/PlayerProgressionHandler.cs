using Borvane.Client.Services;
using Borvane.Game.Core;
using Borvane.Protocol.Inventory;
using Borvane.Protocol.Progression;

namespace Borvane.Client.Progression;

/// <summary>
/// The rules of the account's level. Level and experience are two currencies in the inventory. The experience starts again from 0
/// at each level.
/// </summary>
public sealed class PlayerProgressionHandler(
    IPlayerProgressionData playerProgressionData, IInventoryRepository inventoryRepository, IItemRepository itemRepository)
{
    private readonly ReactiveProperty<PlayerProgressionResponse?> playerProgressionResponse = new();
    private readonly ReactiveProperty<IReadOnlyList<uint>> claimRewardsIndexes = new([]);

    public IReadOnlyReactiveProperty<PlayerProgressionResponse?> PlayerProgressionResponse => playerProgressionResponse;

    /// <summary>The indexes of the rewards that the player has claimed.</summary>
    public IReadOnlyReactiveProperty<IReadOnlyList<uint>> ClaimRewardsIndexes => claimRewardsIndexes;

    private List<uint> Table => playerProgressionData.PathRewardsCurrencyRequirement.CurrencyRequirements;

    public int GetLevel() => inventoryRepository.CountOf(playerProgressionData.LevelCurrency);

    public int GetCurrentXp() => inventoryRepository.CountOf(playerProgressionData.PathRewardsCurrencyRequirement.CurrencyItemData);

    public void GetLevelAndTotalXp(out int level, out int totalXp)
    {
        level = GetLevel();
        totalXp = Table.TotalXp(level, GetCurrentXp());
    }

    /// <summary>Whether the experience is enough for a higher level; it may be enough for several.</summary>
    public bool CanLevelUp(out int fromLevel, out int toLevel)
    {
        GetLevelAndTotalXp(out fromLevel, out var total);
        toLevel = fromLevel;
        while (toLevel < Table.Count && Table[toLevel] <= total)
            toLevel++;

        return toLevel > fromLevel;
    }

    public void UpdateXpAndLevel(uint xp, uint level) => inventoryRepository.UpdateUnequippedItems(
    [
        playerProgressionData.PathRewardsCurrencyRequirement.CurrencyItemData.ToInventoryItem(itemRepository, xp),
        playerProgressionData.LevelCurrency.ToInventoryItem(itemRepository, level),
    ]);

    public void HandlePlayerProgressionResponse(PlayerProgressionResponse response)
    {
        claimRewardsIndexes.Value = [.. response.ClaimedIndexes];
        UpdateXpAndLevel(response.Experience, response.Level);
        playerProgressionResponse.Value = response;
    }

    public void HandleLevelUpResponse(LevelUpResponse response)
    {
        if (response.Status == LevelUpStatus.LevelSuccess)
            UpdateXpAndLevel(response.Experience, response.ToLevel);
    }

    public void HandleClaimRewardResponse(ClaimRewardResponse response)
    {
        if (response.Status != ClaimRewardStatus.Success)
            return;

        inventoryRepository.AddItems(response.RewardItems.ToInventoryItems(itemRepository), notify: true);
        claimRewardsIndexes.Value = [.. response.ClaimedIndexes];
    }

    public void HandleUnclaimRewardResponse(ClaimAllRewardsResponse response)
    {
        if (response.Status == ClaimRewardStatus.Success)
            inventoryRepository.AddItems(response.RewardItems.ToInventoryItems(itemRepository), notify: true);
    }

    public void HandleInventoryResponse(InventoryResponse response)
    {
        if (response is { Status: Status.Success, PlayerInventory: { } owned })
            inventoryRepository.UpdateUnequippedItems(owned.Assets.ToInventoryItems(itemRepository));
    }
}
