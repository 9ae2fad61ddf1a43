using System.Globalization;
using Borvane.Game.Core;

namespace Borvane.Client.Ui;

/// <summary>Shows the level of a perk as a short word.</summary>
public sealed class PerkLevelView : Component
{
    private const string LEVEL_PARAMS = "{[level]}";

    public required Label LevelText { get; init; }

    public static string TextOf(AbilityItemData itemData)
    {
        var term = itemData.AbilityLevel is >= 1 and <= 5 ? $"perk_tier_{itemData.AbilityLevel}" : ScriptTerms.ui_ability_level_short;
        return World.Current.Translations[term].Replace(LEVEL_PARAMS, itemData.AbilityLevel.ToString(CultureInfo.InvariantCulture));
    }

    public void Initialize(AbilityItemData itemData) => LevelText.Text = TextOf(itemData);
}
