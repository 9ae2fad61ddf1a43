using Borvane.Game.Core;

namespace Borvane.Client.Season;

/// <summary>What players see of a season besides its rewards.</summary>
public sealed class SeasonPassClientData : DataAsset
{
    [Stored]
    private SeasonPassId seasonPassId = null!;

    [Stored]
    private CharacterId? seasonHero;

    /// <summary>What the premium track is praised with.</summary>
    [Stored]
    private string premiumPurchasePopupDescLocalizationKey = "";

    public SeasonPassId SeasonPassId => seasonPassId;

    public CharacterId? SeasonHero => seasonHero;

    public string PremiumPurchasePopupDescLocalizationKey => premiumPurchasePopupDescLocalizationKey;
}

/// <summary>What players see of every season, by its id.</summary>
public interface ISeasonPassClientRepository : IReadOnlyDictionary<string, SeasonPassClientData>;

/// <inheritdoc cref="ISeasonPassClientRepository"/>
public sealed class SeasonPassClientRepository : ScriptableRepository<string, SeasonPassClientData>, ISeasonPassClientRepository
{
    protected override void InitDictionary() => dictionary = items.ToDictionary(season => season.SeasonPassId.Id);
}
