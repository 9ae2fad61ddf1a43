namespace Borvane.Game.Combat;

/// <summary>An ability that supports aim assist.</summary>
public interface IAimAssistAbility
{
    bool EnableAimAssist { get; }

    float AimAssistSpread { get; }
}
