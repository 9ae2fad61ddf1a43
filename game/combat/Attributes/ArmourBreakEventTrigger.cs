using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>Raises the armour-break event when a character's armour is used up.</summary>
public sealed class ArmourBreakEventTrigger : AbstractAttributeEventHandler
{
    [Stored]
    private AttributeScriptableObject armourAttribute = null!;

    [Stored]
    private ArmourBreakEvent armourBreakEvent = null!;

    public override void PreAttributeChange(
        BaseAttributeComponent attributeSystem,
        IReadOnlyDictionary<AttributeScriptableObject, AttributeValue> previousValues,
        AttributeMap currentAttributeValues)
    {
        if (previousValues.TryGetValue(armourAttribute, out var previous)
            && currentAttributeValues.TryGetValue(armourAttribute, out var current)
            && previous.CurrentValue > 0
            && current.CurrentValue <= 0)
            armourBreakEvent.TriggerArmourBreakEvent(attributeSystem.NetworkObject!, isBreak: true);
    }
}
