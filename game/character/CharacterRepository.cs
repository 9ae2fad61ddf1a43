using Borvane.Game.Abilities;

namespace Borvane.Game.Character;

/// <summary>What all characters share.</summary>
public interface ICharacterRepository
{
    Template CharacterPrefab { get; }

    Template SpectatorPrefab { get; }

    HeroStatsConfig HeroStatsConfig { get; }

    /// <summary>The attributes with which every character begins.</summary>
    AttributeValue[] CharacterAttributes { get; }
}

/// <inheritdoc cref="ICharacterRepository"/>
public sealed class CharacterRepository : DataAsset, ICharacterRepository
{
    [Stored]
    private Template? characterPrefab;

    [Stored]
    private Template? spectatorPrefab;

    [Stored]
    private HeroStatsConfig heroStatsConfig = null!;

    [Stored]
    private AttributeValue[] characterAttributes = [];

    public Template CharacterPrefab => characterPrefab!;

    public Template SpectatorPrefab => spectatorPrefab!;

    public HeroStatsConfig HeroStatsConfig => heroStatsConfig;

    public AttributeValue[] CharacterAttributes => characterAttributes;
}
