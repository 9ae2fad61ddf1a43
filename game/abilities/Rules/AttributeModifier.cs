namespace Borvane.Game.Abilities;

/// <summary>What the active effects of a character do to one attribute, summed.</summary>
public readonly record struct AttributeModifier(float Add, float Multiply, float Override)
{
    /// <summary>Sums two modifiers. The later override replaces the earlier one, even by none.</summary>
    public AttributeModifier Combine(AttributeModifier other) =>
        new(Add + other.Add, Multiply + other.Multiply, other.Override);
}
