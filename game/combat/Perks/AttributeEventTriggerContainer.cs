using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>
/// Applies effects while an attribute is at or below a share of another one, such as 30% of the maximum health.
/// </summary>
public sealed class AttributeEventTriggerContainer : EffectTriggerContainer
{
    public AbstractAttributeEventTrigger EventTrigger = null!;
    public int Priority;
    public GameplayEffectScriptableObject[] Effects = [];
    public AttributeScriptableObject TriggerMaxAttribute = null!;
    public float TriggerRatio;

    protected override void Listen() => EventTrigger.RegisterEvent(OnChanged, Priority);

    protected override void StopListening() => EventTrigger.UnregisterEvent(OnChanged);

    private void OnChanged(SceneObject changed, float old, float now)
    {
        if (Owner is not { IsDestroyed: false } owner || changed != owner.Object)
            return;

        owner.AttributeComponent.GetAttributeValue(TriggerMaxAttribute, out var max);
        var threshold = max.CurrentValue * TriggerRatio;
        if (now > threshold && old <= threshold)
            RemoveApplied();
        else if (now <= threshold && old > threshold)
            Apply(Effects);
    }
}
