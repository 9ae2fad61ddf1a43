using Borvane.Game.Abilities;

namespace Borvane.Client.Match.Texts;

/// <summary>How an ability looks and reads. Its signs go by their names among the interface's icons.</summary>
public class AbilityUiData : DataAsset
{
    [Stored]
    private AbilityId id = null!;

    [Stored]
    private string? icon;

    [Stored]
    private string? category;

    [Stored]
    private string nameLocalizationKey = "";

    [Stored]
    private string descriptionLocalizationKey = "";

    public AbilityId Id => id;

    public string? Icon => icon;

    public string? Category => category;

    public string NameLocalizationKey => nameLocalizationKey;

    public string DescriptionLocalizationKey => descriptionLocalizationKey;
}

public sealed class PerkUiData : AbilityUiData
{
    [Stored]
    private string beforeUpgradeLocalizationKey = "";

    [Stored]
    private string afterUpgradeLocalizationKey = "";

    [Stored]
    private AbstractPerkEffectActiveCondition? perkEffectActiveCondition;

    public string BeforeUpgradeLocalizationKey => beforeUpgradeLocalizationKey;

    public string AfterUpgradeLocalizationKey => afterUpgradeLocalizationKey;

    /// <summary>When it does something; none for a perk that always works.</summary>
    public AbstractPerkEffectActiveCondition? PerkEffectActiveCondition => perkEffectActiveCondition;
}
