using Google.Protobuf.WellKnownTypes;
using Proto = Borvane.Protocol.Progression;

namespace Borvane.Game.Core;

/// <summary>A season: levels to climb, and a reward on two tracks for each.</summary>
public sealed class SeasonPass : DataAsset, IProtoConvertible<Proto.SeasonPass>, IAssetIdProvider<SeasonPassId, SeasonPassRepository>
{
    public SeasonPassId SeasonPassId = null!;

    /// <summary>Seconds since 1970, like the end. A season runs from its start up to, but not including, its end.</summary>
    public uint StartEpochTime;

    public uint EndEpochTime;

    [Stored]
    public CurrencyRequirementData CurrencyRequirementData { get; private set; } = null!;

    [Stored]
    public PathRewards FreePathRewards { get; private set; } = null!;

    [Stored]
    public PathRewards PremiumPathRewards { get; private set; } = null!;

    /// <summary>The currency that counts levels: the player's level is the quantity that the player owns.</summary>
    public ItemData LevelCurrencyItemData = null!;

    public string? PartnershipIcon;
    public string? PartnershipUrl;

    public string Id => SeasonPassId.Id;

    public SeasonPassId IdAsset => SeasonPassId;

    public Proto.SeasonPass Convert() => new()
    {
        Id = Id,
        StartTime = new Timestamp { Seconds = StartEpochTime },
        EndTime = new Timestamp { Seconds = EndEpochTime },
        CurrencyRequirement = CurrencyRequirementData.Convert(),
        FreePathRewardsId = FreePathRewards.Id,
        PremiumPathRewardsId = PremiumPathRewards.Id,
        LevelCurrencyId = LevelCurrencyItemData.Id,
    };
}

/// <summary>Every season by its id.</summary>
public interface ISeasonPassRepository : IReadOnlyDictionary<string, SeasonPass>;

/// <inheritdoc cref="ISeasonPassRepository"/>
public sealed class SeasonPassRepository : IdRepository<SeasonPass>, ISeasonPassRepository
{
    protected override void InitDictionary() => dictionary = items.ToDictionary(season => season.Id);
}
