using Borvane.Game.Abilities;

namespace Borvane.Client.Match.Texts;

/// <summary>How an ability looks and reads; pictures go by name.</summary>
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

    public string BeforeUpgradeLocalizationKey => beforeUpgradeLocalizationKey;

    public string AfterUpgradeLocalizationKey => afterUpgradeLocalizationKey;
}
