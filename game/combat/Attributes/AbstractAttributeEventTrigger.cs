using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>Tells its listeners when an attribute of any character changes in a certain way.</summary>
public abstract class AbstractAttributeEventTrigger : AbstractAttributeEventHandler
{
    private readonly PriorityListeners<Action<SceneObject, float, float>> attributeChangedEvents = new();

    [Stored]
    public AttributeScriptableObject Attribute { get; private set; } = null!;

    public override void RegisterEvent(Action<SceneObject, float, float> action, int priority) => attributeChangedEvents.Set(action, priority);

    public override void UnregisterEvent(Action<SceneObject, float, float> action) => attributeChangedEvents.Remove(action);

    public override void PreAttributeChange(
        BaseAttributeComponent attributeSystem,
        IReadOnlyDictionary<AttributeScriptableObject, AttributeValue> previousValues,
        AttributeMap currentAttributeValues)
    {
        if (!previousValues.TryGetValue(Attribute, out var previous)
            || !currentAttributeValues.TryGetValue(Attribute, out var current)
            || !CanTriggerEvent(previous, current))
            return;

        foreach (var listener in attributeChangedEvents.InOrder)
            listener(attributeSystem.Object, previous.CurrentValue, current.CurrentValue);
    }

    public abstract bool CanTriggerEvent(AttributeValue previousValue, AttributeValue currentValue);
}

/// <summary>Fires on every change.</summary>
public sealed class AttributeChangedEventTrigger : AbstractAttributeEventTrigger
{
    public override bool CanTriggerEvent(AttributeValue previousValue, AttributeValue currentValue)
    {
        var old = previousValue.CurrentValue;
        var now = currentValue.CurrentValue;
        return MathF.Abs(now - old) >= MathF.Max(1e-6f * MathF.Max(MathF.Abs(old), MathF.Abs(now)), 8 * float.Epsilon);
    }
}

/// <summary>Fires when the value drops to 0 or below.</summary>
public sealed class AttributeDepletedEventTrigger : AbstractAttributeEventTrigger
{
    public override bool CanTriggerEvent(AttributeValue previousValue, AttributeValue currentValue) =>
        previousValue.CurrentValue > 0 && currentValue.CurrentValue <= 0;
}
