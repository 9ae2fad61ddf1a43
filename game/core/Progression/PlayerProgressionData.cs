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
    public ItemData LevelCurrency { get; private set; } = null!;

    [Stored]
    public CurrencyRequirementData PathRewardsCurrencyRequirement { get; private set; } = null!;

    [Stored]
    public PathRewards PathRewards { get; private set; } = null!;

    public PlayerProgression Convert() => new()
    {
        CurrencyRequirement = PathRewardsCurrencyRequirement.Convert(),
        PathRewardsId = PathRewards.Id,
        LevelItemId = LevelCurrency.Id,
    };
}
