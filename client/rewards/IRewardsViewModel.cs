using Borvane.Client.Ui;
using Borvane.Game.Core;
using static Borvane.Client.Inventory.InventoryItemViewLayoutGroup;

namespace Borvane.Client.Rewards;

/// <summary>What is shown before the player sees what he got.</summary>
public enum RewardsPreRevealSequence
{
    /// <summary>The items come one by one at once.</summary>
    None = 0,
    SupplyCrateOpening = 1,
    ItemCrafting = 2,
    PerkUpgrading = 3,

    /// <summary>All items at once.</summary>
    SkipToSummary = 4,

    /// <summary>The items one by one, and no summary after them.</summary>
    ShowRevealOnly = 5,

    /// <summary>A single hero.</summary>
    HeroReveal = 6,
}

/// <summary>
/// Shows the player what he got, from wherever he got it. Each way of showing gives its value when the panel has come, not when
/// the player closes it. Without items there is an error to read instead.
/// </summary>
public interface IRewardsViewModel
{
    IRoute RewardsRevealRoute { get; }

    IRoute RewardsSummaryRoute { get; }

    IReadOnlyReactiveProperty<RewardsPreRevealSequence> PreRevealSequence { get; }

    /// <summary>Whether crafting went well. Whoever crafts says so before he shows what came of it.</summary>
    IReactiveProperty<bool> IsSuccessful { get; }

    /// <summary>The recipe or crate that it came from, or the single hero.</summary>
    IReadOnlyReactiveProperty<ItemData?> SourceItemData { get; }

    /// <summary>In the order in which they are revealed: heroes first.</summary>
    IReadOnlyReactiveProperty<IReadOnlyList<InventoryItem>> Items { get; }

    /// <summary>Those that get a picture of their own; none where heroes are items like all others.</summary>
    IReadOnlyReactiveProperty<IReadOnlyList<InventoryItemCharacter>?> HeroRevealItems { get; }

    /// <summary>What the summary's cells say besides the usual.</summary>
    IReadOnlyReactiveProperty<ItemViewOptions> RewardSummaryItemsAdditionalOptions { get; }

    /// <summary>What came out of a crate or of crafting: opens or crafts it, then reveals the items one by one.</summary>
    IObservable<Unit> Show(ItemData blueprintData, IReadOnlyList<InventoryItem> itemList);

    /// <summary>All items at once, as for quests and gifts. Gives false when there were none, once the player has read so.</summary>
    /// <param name="serviceErrorDescriptionTerm">What he reads then.</param>
    /// <param name="onClose">Called once when the player has closed the panel.</param>
    IObservable<bool> ShowSummary(
        IReadOnlyList<InventoryItem> itemList, string serviceErrorDescriptionTerm, ItemViewOptions additionalOptions = default, Action? onClose = null);

    /// <summary>Each item by itself, as for what was bought.</summary>
    /// <inheritdoc cref="ShowSummary"/>
    IObservable<bool> ShowRevealOnly(IReadOnlyList<InventoryItem> itemList, string serviceErrorDescriptionTerm);

    /// <summary>A single hero.</summary>
    IObservable<bool> Show(InventoryItemCharacter inventoryItemCharacter);

    /// <summary>Leads back to where the player was. A new one each time the panel is shown.</summary>
    ReactiveCommand? Close { get; }
}
