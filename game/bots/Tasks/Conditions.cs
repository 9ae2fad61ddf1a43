using Borvane.Game.Combat;
using Borvane.Game.Items;

namespace Borvane.Game.Bots;

/// <summary>Saves the nearest enemy.</summary>
public class TryGetNearestEnemy : BotCondition
{
    public Output<BotBehaviour?> SaveAs = null!;

    protected override bool Check()
    {
        var isFound = Driver.TryGetNearestEnemy(out var enemy);
        SaveAs.Save(enemy);
        return isFound;
    }
}

/// <summary>Saves the nearest pick-up that restores health.</summary>
public sealed class TryGetNearestHealthCollectible : BotCondition
{
    public Output<Collectible?> SaveAs = null!;

    protected override bool Check()
    {
        var isFound = Bot.TryGetNearestHealthCollectible(out var thing);
        SaveAs.Save(thing);
        return isFound;
    }
}

/// <summary>Saves the nearest pick-up that restores armour.</summary>
public sealed class TryGetNearestArmourCollectible : BotCondition
{
    public Output<Collectible?> SaveAs = null!;

    protected override bool Check()
    {
        var isFound = Bot.TryGetNearestArmourCollectible(out var thing);
        SaveAs.Save(thing);
        return isFound;
    }
}

/// <summary>Saves the nearest weapon on the ground, whatever its rarity.</summary>
public sealed class TryGetNearestWeaponCollectible : BotCondition
{
    public Output<Collectible?> SaveAs = null!;
    public Output<WeaponAbilityScriptableObject?>? weaponAbilityScriptableObject;
    public Output<int>? weaponAbilityRarity;

    protected override bool Check()
    {
        var isFound = Bot.TryGetNearestWeaponCollectible(out var thing);
        SaveAs.Save(thing);
        if (!isFound)
            return false;

        var weapon = thing!.CollectibleData!.Ability as WeaponAbilityScriptableObject;
        weaponAbilityScriptableObject?.Save(weapon);
        weaponAbilityRarity?.Save((int)(weapon?.WeaponRarity ?? 0));
        return true;
    }
}

/// <summary>Compares the share of its weapon's cooldown that remains.</summary>
public sealed class CheckAbilityCooldown : BotCondition
{
    public CompareMethod CheckType = CompareMethod.LessThan;
    public Parameter<float> Cooldown = 0f;
    public Parameter<BotAbilityType> AbilityType = BotAbilityType.Weapon;
    public float FloatingPoint = 0.05f;

    protected override bool Check() => AbilityType.Value == BotAbilityType.Weapon
        ? CheckType.Holds(Bot.WeaponCooldown, Cooldown.Value, FloatingPoint)
        : throw new ArgumentOutOfRangeException(nameof(AbilityType), AbilityType.Value, "Only the cooldown of weapons can be checked.");
}

/// <summary>Compares the distance to a target in metres, ignoring height.</summary>
public class CheckDistanceToTarget : BotCondition
{
    public Parameter<Component> CheckTarget = null!;
    public CompareMethod CheckType = CompareMethod.LessThan;
    public Parameter<float> Distance = 10f;
    public float FloatingPoint = 0.05f;

    protected override bool Check() =>
        CheckType.Holds(Vector3Extension.DistanceSq(Driver.Position, CheckTarget.Value.Position), Distance.Value * Distance.Value, FloatingPoint);
}

/// <summary>Whether a place lies in the current safe zone.</summary>
public sealed class CheckPositionWithinSafeZone : BotCondition
{
    public Parameter<Vector3> Position = null!;

    protected override bool Check() => Bot.IsPositionWithinCurrentSafeZone(Position.Value);
}

/// <summary>Whether a flag has the expected value.</summary>
public sealed class CheckFlag : BotCondition
{
    public Parameter<bool> Flag = null!;
    public bool Is = true;

    protected override bool Check() => Flag.Value == Is;
}

/// <summary>How two numbers are compared. Files contain either the name or its number.</summary>
public enum CompareMethod
{
    EqualTo = 0,
    GreaterThan = 1,
    LessThan = 2,
    GreaterOrEqualTo = 3,
    LessOrEqualTo = 4,
}

internal static class CompareMethods
{
    public static bool Holds(this CompareMethod method, float a, float b, float tolerance) => method switch
    {
        CompareMethod.EqualTo => MathF.Abs(a - b) <= tolerance,
        CompareMethod.GreaterThan => a > b,
        CompareMethod.LessThan => a < b,
        CompareMethod.GreaterOrEqualTo => a >= b,
        CompareMethod.LessOrEqualTo => a <= b,
        _ => throw new ArgumentOutOfRangeException(nameof(method), method, "Unknown way to compare numbers."),
    };
}
