namespace Borvane.Game.Combat;

/// <summary>Somebody's armour is gone.</summary>
public sealed class ArmourBreakEvent : GameplayEvent<ArmourBreakEventContext>
{
    public void TriggerArmourBreakEvent(NetworkObject target, bool isBreak) => TriggerServer(new(target, isBreak));
}

public readonly record struct ArmourBreakEventContext(NetworkObject? Target, bool IsBreak);
