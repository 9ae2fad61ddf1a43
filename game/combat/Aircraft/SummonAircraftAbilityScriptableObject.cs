using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>Calls an aircraft that fights for its summoner, once enough opponents are down.</summary>
public sealed class SummonAircraftAbilityScriptableObject : AbstractAbilityScriptableObject
{
    [Stored]
    private Template? networkPrefab;

    /// <summary>Seconds.</summary>
    [Stored]
    private float duration;

    [Stored]
    private int requiredKillCount;

    [Stored]
    private AttributeScriptableObject killCountAttribute = null!;

    /// <summary>Lies on the summoner while the aircraft is out.</summary>
    [Stored]
    private GameplayEffectScriptableObject zoomOverrideEffect = null!;

    public Template? NetworkPrefab => networkPrefab;

    public float Duration => duration;

    public int RequiredKillCount => requiredKillCount;

    public AttributeScriptableObject KillCountAttribute => killCountAttribute;

    public GameplayEffectScriptableObject ZoomOverrideEffect => zoomOverrideEffect;

    public override AbilitySpec CreateSpec(AbilitySystemCharacter owner) => new SummonAircraftAbilitySpec(this, owner, owner.Level, false);
}
