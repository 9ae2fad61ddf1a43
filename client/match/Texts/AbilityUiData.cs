using Borvane.Game.Abilities;

namespace Borvane.Client.Match.Texts;

/// <summary>The icons and texts of an ability. The icons are names for <see cref="Ui.Look.Icons.Named"/>.</summary>
public class AbilityUiData : DataAsset
{
    [Stored]
    public AbilityId Id { get; private set; } = null!;

    [Stored]
    public string? Icon { get; private set; }

    [Stored]
    public string? Category { get; private set; }

    [Stored]
    public string NameLocalizationKey { get; private set; } = "";

    [Stored]
    public string DescriptionLocalizationKey { get; private set; } = "";
}

public sealed class PerkUiData : AbilityUiData
{
    [Stored]
    public string BeforeUpgradeLocalizationKey { get; private set; } = "";

    [Stored]
    public string AfterUpgradeLocalizationKey { get; private set; } = "";

    /// <summary>When the perk has an effect; null for a perk that always works.</summary>
    [Stored]
    public AbstractPerkEffectActiveCondition? PerkEffectActiveCondition { get; private set; }
}
