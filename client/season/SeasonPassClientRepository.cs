using Borvane.Game.Core;

namespace Borvane.Client.Season;

/// <summary>The hero and the texts of a season, which only the client needs.</summary>
public sealed class SeasonPassClientData : DataAsset
{
    [Stored]
    public SeasonPassId SeasonPassId { get; private set; } = null!;

    [Stored]
    public CharacterId? SeasonHero { get; private set; }

    /// <summary>The text that advertises the premium track.</summary>
    [Stored]
    public string PremiumPurchasePopupDescLocalizationKey { get; private set; } = "";
}

/// <summary>The heroes and texts of all seasons, by season id.</summary>
public interface ISeasonPassClientRepository : IReadOnlyDictionary<string, SeasonPassClientData>;

/// <inheritdoc cref="ISeasonPassClientRepository"/>
public sealed class SeasonPassClientRepository : ScriptableRepository<string, SeasonPassClientData>, ISeasonPassClientRepository
{
    protected override void InitDictionary() => dictionary = items.ToDictionary(season => season.SeasonPassId.Id);
}
