using System.Diagnostics.CodeAnalysis;
using Borvane.Game.Abilities;

namespace Borvane.Game.Character;

/// <summary>The templates and stats that all characters share.</summary>
public interface ICharacterRepository
{
    Template CharacterPrefab { get; }

    Template SpectatorPrefab { get; }

    HeroStatsConfig HeroStatsConfig { get; }

    /// <summary>Returns a character's initial attribute values: its converted stat points, then the defaults.</summary>
    void GetRuntimeAttributeValues([NotNull] ref AttributeValue[]? runtimeAttributes, AttributeValue[] dynamicAttributes);
}

/// <inheritdoc cref="ICharacterRepository"/>
public sealed class CharacterRepository : DataAsset, ICharacterRepository
{
    [Stored]
    private Template? characterPrefab;

    [Stored]
    private Template? spectatorPrefab;

    [Stored]
    public HeroStatsConfig HeroStatsConfig { get; private set; } = null!;

    /// <summary>The attributes with which every character begins.</summary>
    [Stored]
    public AttributeValue[] CharacterAttributes { get; private set; } = [];

    public Template CharacterPrefab => characterPrefab!;

    public Template SpectatorPrefab => spectatorPrefab!;

    public void GetRuntimeAttributeValues([NotNull] ref AttributeValue[]? runtimeAttributes, AttributeValue[] dynamicAttributes)
    {
        var stats = dynamicAttributes.Length;
        if (runtimeAttributes?.Length != stats + CharacterAttributes.Length)
            runtimeAttributes = new AttributeValue[stats + CharacterAttributes.Length];

        for (var i = 0; i < stats; i++)
        {
            var attribute = dynamicAttributes[i].Attribute;
            var points = dynamicAttributes[i].BaseValue;
            runtimeAttributes[i].Attribute = attribute;
            runtimeAttributes[i].BaseValue =
                HeroStatsConfig.TryConvertToAttributeValue(Numbers.ToInt32(points), attribute, out var value) ? value : points;
        }

        for (var i = 0; i < CharacterAttributes.Length; i++)
        {
            var attribute = CharacterAttributes[i].Attribute;
            runtimeAttributes[stats + i].Attribute = attribute;
            runtimeAttributes[stats + i].BaseValue =
                HeroStatsConfig.TryGetDependentAttributeValue(runtimeAttributes, attribute, out var value) ? value : CharacterAttributes[i].BaseValue;
        }
    }
}
