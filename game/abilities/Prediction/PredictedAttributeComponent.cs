namespace Borvane.Game.Abilities;

/// <summary>The owner's predicted copy of its attributes.</summary>
public sealed class PredictedAttributeComponent : BaseAttributeComponent
{
    private readonly AttributeTable table = new();

    /// <summary>The server's values.</summary>
    public required AttributeComponent AttributeComponent { get; init; }

    public override bool GetAttributeValue(AttributeScriptableObject attribute, out AttributeValue value) =>
        table.Values.TryGetValue(attribute, out value);

    public override bool IsAtMaxValue(AttributeScriptableObject attribute) => AttributeComponent.IsAtMaxValue(attribute, table.Values);

    public override void InitialiseAttributeValues(AttributeValue[] attributes)
    {
        foreach (var value in attributes)
        {
            if (table.Values.ContainsKey(value.Attribute!))
                continue;

            table.Values.Add(value.Attribute!, value);
            table.Values[value.Attribute!] = value.Attribute!.CalculateCurrentAttributeValue(value, table.Values);
        }
    }

    public override void AddAttributes(AttributeScriptableObject[] newAttributes)
    {
        foreach (var attribute in newAttributes)
            table.Add(attribute);
    }

    public override void RemoveAttributes(AttributeScriptableObject[] removeAttributes)
    {
        foreach (var attribute in removeAttributes)
            table.Values.Remove(attribute);
    }

    public override void SetAttributeBaseValue(AttributeScriptableObject attribute, float value) => table.SetBaseValue(attribute, value);

    public override void UpdateAttributeModifiers(AttributeScriptableObject attribute, AttributeModifier modifier, out AttributeValue value) =>
        value = table.AddModifier(attribute, modifier, Object.Name);

    public override void ResetAttributeModifiers() => table.ResetModifiers();

    public override void UpdateAttributeCurrentValues()
    {
        table.UpdateCurrentValues();
        foreach (var handler in AttributeComponent.AttributeSystemEvents)
        {
            if (handler.IsPredicted)
                handler.PreAttributeChange(this, table.Values, table.Values);
        }
    }

    public void ResetToServerValues()
    {
        var attributes = NetworkedScriptableObjects.Instance!.Attributes;
        table.Values.Clear();
        foreach (var (id, value) in AttributeComponent.SyncedAttributeValues)
            table.Values.Add(attributes[id], value);
    }

    protected override void NetworkStopped() => table.Values.Clear();
}
