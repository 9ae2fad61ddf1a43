namespace Borvane.Game.Combat;

/// <summary>A character's armour is used up.</summary>
public sealed class ArmourBreakEvent : GameplayEvent<ArmourBreakEventContext>
{
    public void TriggerArmourBreakEvent(NetworkObject target, bool isBreak) => TriggerServer(new(target, isBreak));
}

public readonly record struct ArmourBreakEventContext(NetworkObject? Target, bool IsBreak);
