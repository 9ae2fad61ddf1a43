namespace Borvane.Game.Abilities;

public enum ActivationType
{
    OnButtonHold = 0,
    OnButtonDown = 1,
    OnButtonUp = 2,
}

/// <summary>Something that a character can do, and what it costs.</summary>
public abstract class AbstractAbilityScriptableObject : DataAsset
{
    public AbilityId Id = null!;

    /// <summary>Paid when the ability is used; it can't be used without.</summary>
    public GameplayEffectScriptableObject? Cost;

    /// <summary>Its granted tags mark the time until the next use.</summary>
    public GameplayEffectScriptableObject? Cooldown;

    public GameplayTagRequirements CastingTagRequirements;
    public ActivationType MouseControlActivationType;
    public ActivationType JoystickControlActivationType;
    public bool ShouldWindUp;

    /// <summary>Not ready to be played: the character's slots skip it.</summary>
    public bool IsWip;

    public abstract AbilitySpec CreateSpec(AbilitySystemCharacter owner);
}

/// <summary>The text by which the catalogue, the quests and the displays name an ability.</summary>
public sealed class AbilityId : DataAsset
{
    [Stored]
    public string Id { get; private set; } = "";
}

/// <summary>A plain list of abilities.</summary>
public sealed class AbilityLoadoutScriptableObject : DataAsset
{
    [Stored]
    private AbstractAbilityScriptableObject[] activeAbilities = [];

    public IReadOnlyList<AbstractAbilityScriptableObject> ActiveAbilities => activeAbilities;
}
