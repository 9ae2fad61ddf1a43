namespace Borvane.Game.Abilities;

/// <summary>A character's attributes: the server's, mirrored on clients, or the owner's predicted copy.</summary>
public abstract class BaseAttributeComponent : NetworkComponent
{
    /// <summary>On the server: increases whenever a value may have changed.</summary>
    public int Version { get; protected set; }

    public abstract bool GetAttributeValue(AttributeScriptableObject attribute, out AttributeValue value);

    public abstract bool IsAtMaxValue(AttributeScriptableObject attribute);

    public abstract void InitialiseAttributeValues(AttributeValue[] attributes);

    public abstract void AddAttributes(AttributeScriptableObject[] newAttributes);

    public abstract void RemoveAttributes(AttributeScriptableObject[] removeAttributes);

    public abstract void SetAttributeBaseValue(AttributeScriptableObject attribute, float value);

    public abstract void UpdateAttributeCurrentValues();

    /// <summary>Adds one computed modifier to the attribute's sum.</summary>
    public abstract void UpdateAttributeModifiers(AttributeScriptableObject attribute, AttributeModifier modifier, out AttributeValue value);

    public abstract void ResetAttributeModifiers();
}
