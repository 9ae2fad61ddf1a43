namespace Borvane.Game.Combat;

/// <summary>A character's ability slots.</summary>
public enum AbilityType
{
    HeroAbility = 0,
    SupportAbility = 1,
    GadgetAbility = 2,
}
