using Borvane.Client.Match.Texts;
using Borvane.Engine;
using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Core;
using Borvane.Protocol.Assets;

namespace Borvane.Tests.Content;

/// <summary>
/// Checks that every number in the description of an ability is one of the ability's values, as it is or in percent.
/// </summary>
public sealed class AbilityTextCheck : IContentCheck
{
    private readonly Dictionary<AbilityId, HashSet<double>> numbers = [];

    public void Check(AssetStore assets, ContentReport report)
    {
        // The texts give the total multiplier of critical hits, not the increase.
        var critical = assets.Get<CharacterRepository>("characters").CharacterAttributes
            .Single(value => value.Attribute!.Name == "CriticalMultiplier")
            .BaseValue;
        foreach (var ability in assets.All<AbstractAbilityScriptableObject>())
        {
            numbers[ability.Id] = [.. Numbers.Within(ability).Append(0)
                .SelectMany(number => new[] { Math.Abs(number), critical + number })
                .SelectMany(number => new[] { Math.Round(number, 2), Math.Round(number * 100, 1) })];
        }

        foreach (var item in assets.All<AbilityItemData>())
            Compare(report, item, item.DescriptionLocalizationKey, item.AbilityId);

        foreach (var perk in assets.All<PerkUiData>().Where(perk => perk.BeforeUpgradeLocalizationKey.Length > 0))
            Compare(report, perk, perk.BeforeUpgradeLocalizationKey, perk.Id);

        foreach (var upgrade in assets.All<BlueprintData>().Where(blueprint => blueprint.RecipeType == RecipeType.RecipePerk))
            Compare(report, upgrade, upgrade.DescriptionLocalizationKey, ((AbilityItemData)upgrade.Results[0].ItemData).AbilityId);
    }

    private void Compare(ContentReport report, DataAsset asset, string term, AbilityId ability)
    {
        var text = World.Current.Translations[term];
        foreach (var number in Numbers.In(text).Where(number => !numbers[ability].Contains(number)))
            report.Error(asset, "", $"has the number {number} in its text, which is no value of '{ability}': {text}");
    }
}
