using Borvane.Game.Character;
using Borvane.Game.Combat;

namespace Borvane.Client.Match.Shots;

/// <summary>Lets a number rise beside whom the player hits, and beside his own character when it is hit.</summary>
public sealed class DamageNumbers : Component
{
    /// <summary>What strikes so soon after the last hit adds to it: the pellets of a shot, the shots of a burst.</summary>
    private const float OneBurst = 0.2f;

    private static readonly Color Dealt = Color.Hex(0xFFF3D0);
    private static readonly Color Critical = Color.Hex(0xFFB52E);
    private static readonly Color Taken = Color.Hex(0xFF5D4D);

    private readonly Stack<RisingNumber> idle = new();
    private readonly List<RisingNumber> rising = [];
    private int shown;

    public required DamageEvent DamageEvent { get; init; }

    protected override void Created() => DamageEvent.OnClientTrigger += Show;

    protected override void Destroyed() => DamageEvent.OnClientTrigger -= Show;

    private void Show(DamageEventContext damage)
    {
        if (damage.Target?.Get<PlayerEntity>() is not { } target
            || !ServiceLocator.TryResolve<PlayerManager>(out var players)
            || players.TrackedEntity.Value is not { } tracked)
            return;

        var isTaken = target == tracked;
        if (!isTaken && damage.Source?.Object != tracked.Object)
            return;

        var number = Find(target, damage.AbilityId) ?? Begin(target, damage.AbilityId);
        number.Add(damage.Damage, isTaken ? Taken : damage.CriticalMultiplier > 1 ? Critical : Dealt, isLarge: damage.CriticalMultiplier > 1);
    }

    private RisingNumber? Find(PlayerEntity target, string ability)
    {
        foreach (var number in rising)
        {
            if (number.Target == target && number.Ability == ability && number.Age < OneBurst)
                return number;
        }

        return null;
    }

    private RisingNumber Begin(PlayerEntity target, string ability)
    {
        if (!idle.TryPop(out var number))
            number = Object.AddChild("number").Add(new RisingNumber { Finished = Finish });

        rising.Add(number);

        // Beside the bars, and not over the one before.
        number.Begin(target, ability, target.GraphicalObject.Position + new Vector3(0.95f + shown++ % 2 * 0.55f, 1, 0));
        return number;
    }

    private void Finish(RisingNumber number)
    {
        rising.Remove(number);
        idle.Push(number);
    }
}
