using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Protocol.Assets;

namespace Borvane.Game.Core;

/// <summary>Converts catalogue items to messages for the backend.</summary>
public static class ItemDataBorvaneAssetConverter
{
    /// <summary>Converts an item to a message, with the data of its type and the paths of its pictures if requested.</summary>
    public static BorvaneAsset ToBorvaneAsset(this ItemData item, bool populateItemData, bool populateAssetPath)
    {
        var asset = new BorvaneAsset
        {
            Id = item.Id,
            NameKey = item.NameLocalizationKey,
            DescriptionKey = item.DescriptionLocalizationKey,
            Rarity = item.Rarity.ToProtoRarity(),
            AssetType = item.TokenFungibility.ToAssetType(),
            AssetCollection = item.ItemCollection.ToAssetCollection(),
            Generation = item.Generation,
            SubType = item.ItemId.IntegerId,
            IsPreview = item.IsPreview,
        };
        if (populateAssetPath)
        {
            asset.HighResMediaPath = item.HighResWebAssetPath;
            asset.LowResMediaPath = item.LowResWebAssetPath;
        }

        if (populateItemData)
            Describe(item, asset);

        return asset;
    }

    public static BorvaneAssetWithQuantity ToBorvaneAssetWithQuantity(this ItemQuantity itemQuantity, bool populateItemData) => new()
    {
        Asset = itemQuantity.ItemData.ToBorvaneAsset(populateItemData, populateAssetPath: true),
        Quantity = itemQuantity.Quantity,
    };

    /// <summary>Converts an item to a message. For a hero it includes the rolled stats and abilities.</summary>
    public static BorvaneAsset ToBorvaneAssetWithDynamicDataGenerated(this ItemData itemData)
    {
        var asset = itemData.ToBorvaneAsset(populateItemData: true, populateAssetPath: true);
        if (itemData is CharacterItemData character)
            asset.Character.CharacterDynamicData = character.RollDynamicData();

        return asset;
    }

    /// <summary>
    /// Rolls a hero's stats and abilities; the array receives the stats, and is replaced if its length differs.
    /// </summary>
    public static CharacterDynamicData GetCharacterDynamicData(this CharacterItemData characterItemData, ref AttributeValue[]? values)
    {
        // The array may still hold what was rolled for another hero.
        AttributeValue[] rolled = characterItemData.TryGetCharacterAttributeValues(ref values) ? values : [];
        return new CharacterDynamicData
        {
            StatValues = { rolled.Select(value => new CharacterStatValue { Name = value.Attribute!.Name, Value = value.BaseValue }) },
            HeroAbilityId = characterItemData.GenerateRandomAbility(characterItemData.HeroAbilityDropTable),
            SupportAbilityId = characterItemData.GenerateRandomAbility(characterItemData.SupportAbilityDropTable),
            HeroLevel = 1,
        };
    }

    /// <summary>Returns the type of an item for analytics.</summary>
    public static string GetBorvaneAssetType(this ItemData? itemData) => itemData switch
    {
        AbilityItemData ability => ability.AbilityType.ToString(),
        BlueprintData blueprint => blueprint.RecipeType.ToString(),
        CharacterItemData => "CHARACTER",
        PartsData part => part.PartsCategory.ToString(),
        RangeDropTable => "DROP_TABLE",
        StatsDistributionTable => "STATS_DISTRIBUTION_TABLE",
        _ => "",
    };

    private static void Describe(ItemData item, BorvaneAsset asset)
    {
        switch (item)
        {
            case AbilityItemData ability:
                asset.Ability = Describe(ability);
                break;
            case BlueprintData blueprint:
                asset.Recipe = Describe(blueprint);
                break;
            case CharacterItemData character:
                asset.Character = Describe(character);
                break;
            case PartsData part:
                asset.Part = new PartAsset { CraftingFailureReduction = part.CraftingFailureReduction, PartType = part.PartsCategory };
                break;
            case RangeDropTable table:
                asset.DropTable = Describe(table);
                break;
            case StatsDistributionTable table:
                asset.StatsDistributionTable = Describe(table);
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(item), item, "There is no message for this kind of item.");
        }
    }

    private static AbilityAsset Describe(AbilityItemData ability) => new()
    {
        AbilityId = ability.AbilityId.Id,
        AbilityType = ability.AbilityType,
        AbilityLevel = ability.AbilityLevel,
        EquipCost = { Describe(ability.EquipCost) },
        UnequipCost = { Describe(ability.UnequipCost) },
    };

    private static RecipeAsset Describe(BlueprintData blueprint) => new()
    {
        Inputs = { Describe(blueprint.Requirements) },
        SuccessOutputs = { Describe(blueprint.Results) },
        FailureOutputs = { Describe(blueprint.FailResults) },
        SuccessRateModifierItems = { blueprint.SuccessRateModifierItems.Select(item => item.Convert()) },
        SuccessRate = blueprint.SuccessRate,
        CappedSuccessRate = blueprint.CappedSuccessRate,
        RecipeType = blueprint.RecipeType,
    };

    private static CharacterAsset Describe(CharacterItemData character) => new()
    {
        CharacterId = character.CharacterId.Id,
        PerkSlots = { character.PerkSlotsConfig.PerkData.ToCharacterPerkSlots() },
        HeroClass = character.HeroClass,
        StatsDistributionTable = character.StatsDistributionTable is { } stats ? Describe(stats) : null,
        HeroAbilityDropTable = character.HeroAbilityDropTable is { } heroAbilities ? Describe(heroAbilities) : null,
        SupportAbilityDropTable = character.SupportAbilityDropTable is { } supportAbilities ? Describe(supportAbilities) : null,
        CharacterDynamicData = character.ItemCollection.CollectionType == CollectionType.StarterHero ? character.RollDynamicData() : null,
    };

    private static DropTableAsset Describe(RangeDropTable table) => new()
    {
        Slots = { table.RangeDropTableSlots.Select(slot => slot.ToRangeDropTableSlot()) },
        ShouldResolveOnAcquisition = table.ShouldResolveOnAcquisition,
    };

    // Stats are named by their assets here, but by the attributes' own names in a hero's rolled data.
    private static StatsDistributionTableAsset Describe(StatsDistributionTable table) => new()
    {
        TotalPoints = table.TotalPoints,
        StatsRange = { table.StatsRangeLookup.Select(stat => new StatRange { StatName = stat.Key.AssetName, Min = stat.Value.Min, Max = stat.Value.Max }) },
    };

    private static IEnumerable<BorvaneAssetWithQuantity> Describe(IEnumerable<ItemQuantity> quantities) =>
        quantities.Select(quantity => quantity.ToBorvaneAssetWithQuantity(populateItemData: false));

    private static CharacterDynamicData RollDynamicData(this CharacterItemData character)
    {
        AttributeValue[]? values = null;
        return character.GetCharacterDynamicData(ref values);
    }
}
