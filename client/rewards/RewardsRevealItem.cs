using Borvane.Client.Av;
using Borvane.Client.Crafting;
using Borvane.Client.Inventory;
using Borvane.Client.Ui.Look;
using Borvane.Client.Ui.Pictures;
using Borvane.Game.Core;
using Borvane.Protocol.Assets;
using Rarity = Borvane.Game.Core.Rarity;

namespace Borvane.Client.Rewards;

/// <summary>Shows one item after the other, large and in the light of its rarity.</summary>
public sealed class RewardsRevealItem : Component
{
    private readonly IItemClientRepository items = ServiceLocator.Resolve<IItemClientRepository>();
    private readonly IItemRarityClientRepository rarities = ServiceLocator.Resolve<IItemRarityClientRepository>();
    private InventoryItem? currentItem;

    /// <summary>The animations with which items appear. Some rarities have their own.</summary>
    public readonly record struct RevealItemSettings(Timeline BuildIn, IReadOnlyDictionary<Rarity, Timeline>? RarityBuildInOverride = null)
    {
        public Timeline For(Rarity rarity) => RarityBuildInOverride?.GetValueOrDefault(rarity) ?? BuildIn;
    }

    public required Director PlayableDirector { get; init; }

    public required Label DisplayName { get; init; }

    public required Label RarityText { get; init; }

    public required Label Quantity { get; init; }

    /// <summary>Only a few items have one.</summary>
    public required Label Title { get; init; }

    /// <inheritdoc cref="Title"/>
    public required Label Body { get; init; }

    public required Picture Icon { get; init; }

    public required Emblem Emblem { get; init; }

    /// <summary>Has the colour of the rarity.</summary>
    public required Rays RarityGlow { get; init; }

    /// <summary>Plays the ribbon that says whether crafting was successful.</summary>
    public required Director CraftingStatusDirector { get; init; }

    public required CraftingUpgradeInfoView UpgradeInfoView { get; init; }

    /// <summary>Hides the current item and shows another. Emits a value when that has appeared.</summary>
    public IObservable<Unit> SetItem(InventoryItem inventoryItem, RewardsPreRevealSequence preRevealSequence, bool isSuccessful)
    {
        var hidden = currentItem is null ? Observable.Return(Unit.Default) : PlayableDirector.PlayToEnd(RevealTimelines.BuildOut);
        return hidden.SelectMany(_ =>
        {
            currentItem = inventoryItem;
            UpdateItemDisplay(inventoryItem.ItemData!, inventoryItem.Quantity);
            UpgradeInfoView.Object.IsActive = isSuccessful
                && preRevealSequence == RewardsPreRevealSequence.PerkUpgrading
                && inventoryItem.ItemData!.ItemCollection.CollectionType == CollectionType.Perk;
            if (UpgradeInfoView.Object.IsActive)
                UpgradeInfoView.Initialize(FindUpgradedPerk());

            return ShowItem(inventoryItem.ItemData!.Rarity, preRevealSequence, isSuccessful);
        });
    }

    public void ResetItem()
    {
        UpgradeInfoView.Object.IsActive = false;
        CraftingStatusDirector.Object.IsActive = false;
        currentItem = null;
    }

    private static AbilityItemData? FindUpgradedPerk() => ServiceLocator.Resolve<IRewardsViewModel>().SourceItemData.Value is BlueprintData blueprint
        ? BlueprintCraftingView.FindPerk(blueprint)
        : null;

    private IObservable<Unit> ShowItem(Rarity rarity, RewardsPreRevealSequence sequence, bool isSuccessful)
    {
        var isCrafted = sequence is RewardsPreRevealSequence.ItemCrafting or RewardsPreRevealSequence.PerkUpgrading;
        if (isCrafted)
        {
            CraftingStatusDirector.Object.IsActive = true;
            CraftingStatusDirector.Play(isSuccessful ? RevealTimelines.CraftingStatusSuccess : RevealTimelines.CraftingStatusFail);
        }

        if (!isCrafted || isSuccessful)
            RewardCues.Of(rarity).Play();

        var settings = isCrafted && !isSuccessful ? RevealTimelines.Failure : RevealTimelines.Item;
        return PlayableDirector.PlayToEnd(settings.For(rarity));
    }

    private void UpdateItemDisplay(ItemData item, int quantity)
    {
        var own = items.GetValueOrDefault(item.ItemId) as RewardsRevealItemClientData;
        DisplayName.Term = item.NameLocalizationKey;
        RarityText.Object.IsActive = item.Rarity != Rarity.Na && own is not { ShowRarity: false };
        if (rarities.TryGetValue(item.Rarity, out var rarity))
        {
            RarityText.Term = rarity.LocalizationKey;
            RarityText.Color = rarity.TextColor;
        }

        RarityGlow.Color = RarityColors.Of(item.Rarity).Light;
        Icon.Shown = ItemPictures.Find(item);
        Emblem.Show(item);
        Quantity.Text = $"x{quantity:N0}";
        SetLine(Title, own?.TitleLocalizationKey);
        SetLine(Body, own?.BodyLocalizationKey);
    }

    private static void SetLine(Label line, string? term)
    {
        line.Term = term;
        line.Object.IsActive = !string.IsNullOrEmpty(term);
    }
}

/// <summary>The sounds of the rarities.</summary>
public static class RewardCues
{
    public static Cue Of(Rarity rarity) => rarity switch
    {
        Rarity.Uncommon => Cue.RewardUncommon,
        Rarity.Rare => Cue.RewardRare,
        Rarity.Epic => Cue.RewardEpic,
        Rarity.Legendary => Cue.RewardLegendary,
        Rarity.Zarvik => Cue.RewardZarvik,
        _ => Cue.RewardCommon,
    };
}
