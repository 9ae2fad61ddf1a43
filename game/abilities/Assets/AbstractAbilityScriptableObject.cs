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

    /// <summary>Paid when the ability is used. A character that can't pay it can't use the ability.</summary>
    public GameplayEffectScriptableObject? Cost;

    /// <summary>The ability can't be used while an effect runs that grants one of its tags.</summary>
    public GameplayEffectScriptableObject? Cooldown;

    public GameplayTagRequirements CastingTagRequirements;
    public ActivationType MouseControlActivationType;
    public ActivationType JoystickControlActivationType;
    public bool ShouldWindUp;

    /// <summary>Not ready to be played: the character's slots skip it.</summary>
    public bool IsWip;

    public abstract AbilitySpec CreateSpec(AbilitySystemCharacter owner);
}

/// <summary>The text id of an ability, by which the catalogue, the quests and the UI refer to it.</summary>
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
