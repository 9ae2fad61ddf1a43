namespace Borvane.Game.Abilities;

/// <summary>The sum of what a character's active effects do to one attribute.</summary>
public readonly record struct AttributeModifier(float Add, float Multiply, float Override)
{
    /// <summary>Sums two modifiers. The later override replaces the earlier one, even if it is 0, which means none.</summary>
    public AttributeModifier Combine(AttributeModifier other) =>
        new(Add + other.Add, Multiply + other.Multiply, other.Override);
}
