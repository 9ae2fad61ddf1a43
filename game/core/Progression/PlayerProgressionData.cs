using Borvane.Protocol.Progression;

namespace Borvane.Game.Core;

/// <summary>The account's own level: what counts as level and experience, and what each level grants.</summary>
public interface IPlayerProgressionData
{
    ItemData LevelCurrency { get; }

    CurrencyRequirementData PathRewardsCurrencyRequirement { get; }

    PathRewards PathRewards { get; }
}

/// <inheritdoc cref="IPlayerProgressionData"/>
public sealed class PlayerProgressionData : DataAsset, IPlayerProgressionData, IProtoConvertible<PlayerProgression>
{
    [Stored]
    private ItemData levelCurrency = null!;

    [Stored]
    private CurrencyRequirementData pathRewardsCurrencyRequirement = null!;

    [Stored]
    private PathRewards pathRewards = null!;

    public ItemData LevelCurrency => levelCurrency;

    public CurrencyRequirementData PathRewardsCurrencyRequirement => pathRewardsCurrencyRequirement;

    public PathRewards PathRewards => pathRewards;

    public PlayerProgression Convert() => new()
    {
        CurrencyRequirement = pathRewardsCurrencyRequirement.Convert(),
        PathRewardsId = pathRewards.Id,
        LevelItemId = levelCurrency.Id,
    };
}
