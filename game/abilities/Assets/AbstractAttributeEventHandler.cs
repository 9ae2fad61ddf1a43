namespace Borvane.Game.Abilities;

/// <summary>Looks at a character's values after every recomputation on the server that changed any, and may correct them.</summary>
public abstract class AbstractAttributeEventHandler : DataAsset
{
    /// <summary>Whether it only corrects values: then it does so in the owner's prediction too.</summary>
    public virtual bool IsPredicted => false;

    /// <summary>
    /// Changes to the current values are kept: they are sent to clients, and the next recomputation starts from them.
    /// </summary>
    public abstract void PreAttributeChange(
        BaseAttributeComponent attributeSystem,
        IReadOnlyDictionary<AttributeScriptableObject, AttributeValue> previousValues,
        AttributeMap currentAttributeValues);

    /// <summary>
    /// Adds a listener that receives the character's object, the old value and the new one. Lower priorities are called first.
    /// </summary>
    public virtual void RegisterEvent(Action<SceneObject, float, float> action, int priority)
    {
    }

    public virtual void UnregisterEvent(Action<SceneObject, float, float> action)
    {
    }

    /// <summary>Called when a character's attributes start on the server.</summary>
    public virtual void InitializeEvents()
    {
    }

    public virtual bool IsAtMaxValue(
        AttributeScriptableObject attribute,
        IReadOnlyDictionary<AttributeScriptableObject, AttributeValue> attributeValues) => false;
}
