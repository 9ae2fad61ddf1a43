using Borvane.Game.Core;
using Borvane.Protocol.Assets;

namespace Borvane.Game.Checks;

/// <summary>
/// Checks that owned items can be identified by collection and number, and that currencies and quest rewards are fungible.
/// </summary>
public sealed class OwnedItemCheck : IContentCheck
{
    public void Check(AssetStore assets, ContentReport report)
    {
        var items = assets.All<ItemData>();
        foreach (var same in items.Where(IsFungible).GroupBy(item => (item.ItemCollection.CollectionType, item.TokenId)).Where(group => group.Count() > 1))
            report.Error(same.Last(), "itemId", $"has the number {same.Key.TokenId}, which '{same.First()}' of the same collection has too");

        foreach (var currency in items.Where(item => item.ItemCollection.CollectionType == CollectionType.Currency && !IsFungible(item)))
            report.Error(currency, "tokenFungibility", "must be Fungible for a currency");

        foreach (var quest in assets.All<AbstractQuestScriptableObject>().Where(quest => !quest.Rewards.All(reward => IsFungible(reward.ItemData))))
            report.Error(quest, "rewards", "must be Fungible items");
    }

    private static bool IsFungible(ItemData item) => item.TokenFungibility == TokenFungibility.Fungible;
}
