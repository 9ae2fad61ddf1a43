using Borvane.Game.Abilities;
using Borvane.Game.Core;

namespace Borvane.Game.Character;

/// <summary>What a hero's stat points are worth, and which attributes begin as a share of others.</summary>
public sealed class HeroStatsConfig : StatsConfigBase<AttributeScriptableObject, float>
{
    [Stored]
    private AttributeValueDependency[] attributeValueDependencies = [];

    public AttributeValueDependency[] AttributeValueDependencies => attributeValueDependencies;
}

/// <summary>The dependent attribute begins at the attribute's value times the multiplier.</summary>
public struct AttributeValueDependency
{
    public AttributeScriptableObject Attribute;
    public AttributeScriptableObject DependentAttribute;
    public float DependentAttributeMultiplier;
}
