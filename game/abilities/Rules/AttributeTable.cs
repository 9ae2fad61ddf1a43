namespace Borvane.Game.Abilities;

/// <summary>The arithmetic on a character's attribute values that the server and the owner's prediction share.</summary>
internal sealed class AttributeTable
{
    public AttributeMap Values { get; } = new();

    public void Add(AttributeScriptableObject attribute)
    {
        if (!Values.ContainsKey(attribute))
            Values.Add(attribute, new AttributeValue { Attribute = attribute });
    }

    public void SetBaseValue(AttributeScriptableObject attribute, float value)
    {
        var index = Values.IndexOf(attribute);
        if (index < 0)
            return;

        Values.At(index).BaseValue = value;
        Values.At(index) = attribute.CalculateCurrentAttributeValue(Values.At(index), Values);
    }

    public AttributeValue AddModifier(AttributeScriptableObject attribute, AttributeModifier modifier, string owner)
    {
        var index = Values.IndexOf(attribute);
        if (index < 0)
            throw new InvalidOperationException($"{attribute} is not found in {owner}!");

        ref var value = ref Values.At(index);
        value.Modifier = value.Modifier.Combine(modifier);
        return value;
    }

    public void ResetModifiers()
    {
        for (var i = 0; i < Values.Count; i++)
            Values.At(i).ResetModifier();
    }

    /// <summary>
    /// Recomputes in the order of insertion, so that an attribute that depends on an earlier one sees its new value.
    /// </summary>
    public void UpdateCurrentValues()
    {
        for (var i = 0; i < Values.Count; i++)
            Values.At(i) = Values.KeyAt(i).CalculateCurrentAttributeValue(Values.At(i), Values);
    }
}
