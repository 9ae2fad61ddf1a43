using Borvane.Client.Match.Texts;
using Borvane.Client.Ui.Look;
using Borvane.Game.Core;

namespace Borvane.Client.Crafting;

/// <summary>Shows what a perk does before and after an upgrade.</summary>
public sealed class CraftingUpgradeInfoView : Component
{
    public required Label BeforeUpgradeText { get; init; }

    public required Label AfterUpgradeText { get; init; }

    /// <summary>Shows the texts of a perk. Does nothing for any other item.</summary>
    /// <param name="perkItem">The perk before the upgrade.</param>
    public void Initialize(AbilityItemData? perkItem)
    {
        if (perkItem is null
            || !ServiceLocator.Resolve<IAbilityUiRepository>().TryGetValue(perkItem.AbilityId.Id, out var ability)
            || ability is not PerkUiData perk)
            return;

        BeforeUpgradeText.Term = perk.BeforeUpgradeLocalizationKey;
        AfterUpgradeText.Term = perk.AfterUpgradeLocalizationKey;
    }
}

public static class CraftingUpgradeInfoParts
{
    /// <summary>Adds both texts with an arrow between them.</summary>
    public static CraftingUpgradeInfoView AddUpgradeInfo(this Widget into)
    {
        var row = into.Add(new Row { Gap = 12 }, "upgrade");
        var before = row.AddLabel(TextStyle.Text with { Size = 19, Color = Palette.Soft, RimWidth = 2 });
        row.AddIcon(Icons.ChevronRight, 28, Palette.Honey);
        var after = row.AddLabel(TextStyle.Text with { Size = 19, Color = Color.Hex(0xA9F07C), RimWidth = 2 });
        return row.Object.Add(new CraftingUpgradeInfoView { BeforeUpgradeText = before, AfterUpgradeText = after });
    }
}
