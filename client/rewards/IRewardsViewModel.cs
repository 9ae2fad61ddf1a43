using Borvane.Client.Ui;
using Borvane.Game.Core;
using static Borvane.Client.Inventory.InventoryItemViewLayoutGroup;

namespace Borvane.Client.Rewards;

/// <summary>What is shown before the rewards, and in which form those are shown.</summary>
public enum RewardsPreRevealSequence
{
    /// <summary>Nothing before the items, which are shown one by one.</summary>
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
/// Shows rewards to the player, wherever they come from. Each method emits its value when the panel is open, not when the player
/// closes it. Without items, an error is shown instead.
/// </summary>
public interface IRewardsViewModel
{
    IRoute RewardsRevealRoute { get; }

    IRoute RewardsSummaryRoute { get; }

    IReadOnlyReactiveProperty<RewardsPreRevealSequence> PreRevealSequence { get; }

    /// <summary>Whether crafting was successful. Has to be set before the result is shown.</summary>
    IReactiveProperty<bool> IsSuccessful { get; }

    /// <summary>The recipe or crate that the items came from, or the single hero.</summary>
    IReadOnlyReactiveProperty<ItemData?> SourceItemData { get; }

    /// <summary>In the order in which they are revealed: heroes first.</summary>
    IReadOnlyReactiveProperty<IReadOnlyList<InventoryItem>> Items { get; }

    /// <summary>The heroes that are revealed with a large picture. Null where heroes are shown like all other items.</summary>
    IReadOnlyReactiveProperty<IReadOnlyList<InventoryItemCharacter>?> HeroRevealItems { get; }

    /// <summary>Additional details on the summary's cells.</summary>
    IReadOnlyReactiveProperty<ItemViewOptions> RewardSummaryItemsAdditionalOptions { get; }

    /// <summary>Shows what came out of a crate or of crafting: first an animation of that, then the items one by one.</summary>
    IObservable<Unit> Show(ItemData blueprintData, IReadOnlyList<InventoryItem> itemList);

    /// <summary>
    /// Shows all items at once, as for quests and gifts. If there are none, it emits false when the player has read the error.
    /// </summary>
    /// <param name="serviceErrorDescriptionTerm">The term of the error if there are no items.</param>
    /// <param name="onClose">Called once when the player has closed the panel.</param>
    IObservable<bool> ShowSummary(
        IReadOnlyList<InventoryItem> itemList, string serviceErrorDescriptionTerm, ItemViewOptions additionalOptions = default, Action? onClose = null);

    /// <summary>Shows the items one by one, as for purchases.</summary>
    /// <inheritdoc cref="ShowSummary"/>
    IObservable<bool> ShowRevealOnly(IReadOnlyList<InventoryItem> itemList, string serviceErrorDescriptionTerm);

    /// <summary>A single hero.</summary>
    IObservable<bool> Show(InventoryItemCharacter inventoryItemCharacter);

    /// <summary>Closes the panel. A new command each time the panel is shown.</summary>
    ReactiveCommand? Close { get; }
}
