using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Combat;

namespace Borvane.Client.Match.Shots;

/// <summary>Lets a number rise beside whom the player hits, beside his own character when it is hit, and beside all who are healed.</summary>
public sealed class DamageNumbers : Component
{
    /// <summary>What strikes so soon after the last hit adds to it: the pellets of a shot, the shots of a burst.</summary>
    private const float OneBurst = 0.2f;

    /// <summary>What heals adds up by itself.</summary>
    private const string Heal = "heal";

    private static readonly Color Dealt = Color.Hex(0xFFF3D0);
    private static readonly Color Critical = Color.Hex(0xFFB52E);
    private static readonly Color Taken = Color.Hex(0xFF5D4D);
    private static readonly Color Armour = Color.Hex(0x9ADBFF);
    private static readonly Color Healing = Color.Hex(0x9BEF7A);

    private readonly Stack<RisingNumber> idle = new();
    private readonly List<RisingNumber> rising = [];
    private int shown;

    public required DamageEvent DamageEvent { get; init; }

    public required HealEvent HealEvent { get; init; }

    protected override void Created()
    {
        DamageEvent.OnClientTrigger += Show;
        HealEvent.OnClientTrigger += Show;
    }

    protected override void Destroyed()
    {
        DamageEvent.OnClientTrigger -= Show;
        HealEvent.OnClientTrigger -= Show;
    }

    private void Show(DamageEventContext damage)
    {
        if (damage.Target?.Get<PlayerEntity>() is not { } target
            || !ServiceLocator.TryResolve<PlayerManager>(out var players)
            || players.TrackedEntity.Value is not { } tracked)
            return;

        var isTaken = target == tracked;
        if (!isTaken && damage.Source?.Object != tracked.Object && !IsAircraftOf(tracked, damage.Source))
            return;

        var number = Find(target, damage.AbilityId) ?? Begin(target, damage.AbilityId);
        var isCritical = damage.CriticalMultiplier > 1;
        var color = isTaken ? Taken : isCritical ? Critical : damage.ArmourDamage > 0 ? Armour : Dealt;
        number.Add(damage.Damage, color, isCritical);
    }

    private void Show(HealEventContext heal)
    {
        if (heal.Target?.Get<PlayerEntity>() is { IsAlive.Value: true, CharacterVisibility.IsVisible: true } target)
            (Find(target, Heal) ?? Begin(target, Heal)).Add(heal.HealValue, Healing, isLarge: false);
    }

    private static bool IsAircraftOf(PlayerEntity player, AbilitySystemCharacter? source) =>
        player.IsHumanPlayer && source?.Get<AircraftEntity>()?.TeamId.Value == player.TeamId.Value;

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
