using System.Globalization;
using Borvane.Game.Core;

namespace Borvane.Client.Ui;

/// <summary>How good a perk is, as a short word.</summary>
public sealed class PerkLevelView : Component
{
    private const string LEVEL_PARAMS = "{[level]}";

    public required Label LevelText { get; init; }

    public void Initialize(AbilityItemData itemData)
    {
        var term = itemData.AbilityLevel is >= 1 and <= 5 ? $"perk_tier_{itemData.AbilityLevel}" : ScriptTerms.ui_ability_level_short;
        LevelText.Text = World.Translations[term].Replace(LEVEL_PARAMS, itemData.AbilityLevel.ToString(CultureInfo.InvariantCulture));
    }
}
