using Borvane.Game.Abilities;

namespace Borvane.Game.Core;

/// <summary>A debugging tool: holds what is needed to try out attributes in a running match.</summary>
public sealed class AttributeNetworkDebug : NetworkComponent
{
    public required AttributeComponent AttributeComponent { get; init; }

    public required AttributeScriptableObject Attribute { get; init; }

    public AttributeModifier AttributeModifier { get; init; }

    public required AbilitySystemCharacter AbilitySystemCharacter { get; init; }

    public required GameplayEffectScriptableObject GameplayEffect { get; init; }

    public required GameplayEffectScriptableObject InvincibleAbilityScriptableObject { get; init; }
}
