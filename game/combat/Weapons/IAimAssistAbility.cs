namespace Borvane.Game.Combat;

/// <summary>An ability that may be aimed for the player.</summary>
public interface IAimAssistAbility
{
    bool EnableAimAssist { get; }

    float AimAssistSpread { get; }
}
