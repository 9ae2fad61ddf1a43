namespace Borvane.Game.Abilities;

/// <summary>A stored effect with the modifiers computed for it. Two are equal if they hold the same objects.</summary>
public readonly struct GameplayEffectContainer(GameplayEffectSpec spec, GameplayEffectContainer.ModifierContainer?[]? modifiers)
    : IEquatable<GameplayEffectContainer>
{
    public readonly GameplayEffectSpec spec = spec;

    public readonly ModifierContainer?[]? modifiers = modifiers;

    public bool Equals(GameplayEffectContainer other) =>
        ReferenceEquals(spec, other.spec) && ReferenceEquals(modifiers, other.modifiers);

    public override bool Equals(object? other) => other is GameplayEffectContainer container && Equals(container);

    public override int GetHashCode() => HashCode.Combine(spec, modifiers);

    /// <summary>A hash that identifies the effect in the prediction log. It isn't used elsewhere.</summary>
    public int GetId()
    {
        unchecked
        {
            var hash = NetworkedScriptableObjects.Instance!.FindGameplayEffectsId(spec.GameplayEffect);
            hash = (spec.Source?.OwnerId ?? -1) ^ (hash * 397);
            if (spec.Target is { } target)
                hash = target.OwnerId ^ (hash * 397);

            hash = spec.TotalDuration.GetHashCode() ^ (hash * 397);
            foreach (var modifier in modifiers ?? [])
            {
                if (modifier is not null)
                    hash = modifier.Modifier.GetHashCode() ^ ((modifier.Attribute.GetHashCode() ^ (hash * 397)) * 397);
            }

            return hash;
        }
    }

    /// <summary>One computed modifier of one attribute.</summary>
    public sealed record ModifierContainer(AttributeScriptableObject Attribute, AttributeModifier Modifier);
}
