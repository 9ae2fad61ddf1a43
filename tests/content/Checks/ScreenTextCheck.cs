using Borvane.Client.Inventory;
using Borvane.Client.Match.Texts;
using Borvane.Client.Progression;
using Borvane.Engine;
using Borvane.Game.Combat;
using Borvane.Game.Core;

namespace Borvane.Tests.Content;

/// <summary>Checks that all texts about abilities, weapons, items and quests exist, and that quests mention the right numbers.</summary>
public sealed class ScreenTextCheck : IContentCheck
{
    private readonly HashSet<string> terms = [];

    public void Check(AssetStore assets, ContentReport report)
    {
        terms.UnionWith(World.Current.Translations.Terms);
        foreach (var ability in assets.All<AbilityUiData>())
            Need(report, ability, ability.NameLocalizationKey, ability.DescriptionLocalizationKey);

        foreach (var perk in assets.All<PerkUiData>().Where(perk => perk.BeforeUpgradeLocalizationKey.Length > 0))
            Need(report, perk, perk.BeforeUpgradeLocalizationKey, perk.AfterUpgradeLocalizationKey);

        foreach (var weapon in assets.All<WeaponUiData>())
            Need(report, weapon, weapon.WeaponName);

        foreach (var item in assets.All<ItemClientData>())
            Need(report, item, item.ItemSourceLocalizationKey);

        foreach (var rarity in assets.All<ItemRarityClient>())
            Need(report, rarity, rarity.LocalizationKey);

        foreach (var heroClass in assets.All<HeroClassClient>())
            Need(report, heroClass, heroClass.TitleLocalizationKey, heroClass.DescriptionLocalizationKey);

        CheckQuests(assets, report);
        CheckWeapons(assets, report);
    }

    private void CheckQuests(AssetStore assets, ContentReport report)
    {
        var texts = assets.Get<QuestClientRepository>("quest_texts");
        foreach (var quest in assets.All<AbstractQuestScriptableObject>())
        {
            if (!texts.TryGetValue(quest.Id, out var text))
            {
                report.Error(quest, "", "has no text under content/client/quests.json");
                continue;
            }

            Need(report, text, text.QuestLocalizationKey);
            var numbers = Numbers.In(text.GetQuestText()).ToArray();
            if (numbers.Except(Numbers.Of(quest)).Any())
                report.Error(text, "", $"names a number that the quest does not have: {text.GetQuestText()}");

            if (quest.Progress != 1 && !numbers.Contains(quest.Progress))
                report.Error(text, "", $"does not contain the required number {quest.Progress}: {text.GetQuestText()}");
        }
    }

    private static void CheckWeapons(AssetStore assets, ContentReport report)
    {
        var texts = assets.Get<WeaponUiRepository>("weapon_texts");
        foreach (var weapon in assets.All<WeaponAbilityScriptableObject>().Where(weapon => weapon.Cost is not null && !texts.ContainsKey(weapon.Id)))
            report.Error(weapon, "", "has no name under content/client/weapons.json");
    }

    private void Need(ContentReport report, DataAsset asset, params ReadOnlySpan<string> wanted)
    {
        foreach (var term in wanted)
        {
            if (!terms.Contains(term))
                report.Error(asset, "", $"names the term '{term}', which content/texts/en.json does not have");
        }
    }
}
