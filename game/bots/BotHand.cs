using Borvane.Game.Character;
using Borvane.Game.Combat;

namespace Borvane.Game.Bots;

/// <summary>
/// Aims and fires like a human with a mouse: it needs a moment to react, follows its target with a lag and a random error, which
/// is larger for some bots than for others, and fires single shots and short bursts.
/// </summary>
internal sealed class BotHand(PlayerEntity playerEntity, RandomSource random)
{
    /// <summary>The share of the remaining angle to its aim by which it turns in a tick.</summary>
    private const float Quickness = 0.3f;

    /// <summary>It fires only if it is off its aim by fewer degrees than this.</summary>
    private const float Confidence = 8;

    private BotTemper temper = null!;
    private float yaw;
    private float shake;
    private float error;
    private float lead;
    private float correctIn;
    private bool hesitates;
    private float waitFor;
    private float holdFor;
    private Vector3 pace;
    private Vector3 last;

    private BotBehaviour Body => playerEntity.BotBehaviour;

    /// <summary>Starts to control the aim of a bot with this temper.</summary>
    public void Begin(BotTemper temper)
    {
        this.temper = temper;
        yaw = YawTo(playerEntity.Object.Forward);
        shake = random.Range(temper.AimError.X, temper.AimError.Y);
    }

    /// <summary>Looks in the direction in which the bot walks.</summary>
    public void LookAhead()
    {
        var way = Body.GetMovementInput();
        if (way != Vector2.Zero)
            TurnTo(YawTo(new(way.X, 0, way.Y)));

        Body.StopCast();
        Cast(1, BotAbilityType.None);
    }

    /// <summary>Called when an enemy comes into sight, or the bot changes to another one. Starts the reaction time.</summary>
    public void Notice(Vector3 target)
    {
        last = target;
        pace = Vector3.Zero;
        waitFor = random.Range(temper.Reaction.X, temper.Reaction.Y);
        holdFor = 0;
    }

    /// <summary>Aims for one tick, and fires if the aim is good enough.</summary>
    public void Aim(Vector3 target, float seconds)
    {
        if ((correctIn -= seconds) <= 0)
        {
            error = random.Range(-shake, shake);
            lead = random.Range(0.5f, 1.2f);
            correctIn = random.Range(0.2f, 0.7f);
            hesitates = random.Fraction() < temper.Hesitation;
        }

        pace = Vector3.Lerp(pace, (target - last) / seconds, Quickness);
        last = target;
        var weapon = playerEntity.WeaponManager.WeaponAbility.Value;
        var distance = Vector3Extension.Distance(playerEntity.Position, target);
        var flight = weapon is { ProjectileData.Speed: > 0 } ? distance / weapon.ProjectileData.Speed : 0;
        var off = TurnTo(YawTo(target + pace * (flight * lead) - playerEntity.Position) + error);
        PullTrigger(weapon, !hesitates && off < Confidence && distance < playerEntity.WeaponManager.WeaponRange, seconds);
        Cast(distance, holdFor > 0 ? BotAbilityType.Weapon : BotAbilityType.None);
    }

    private void Cast(float distance, BotAbilityType type)
    {
        var direction = Vector3.Transform(Vector3.UnitZ, Rotations.FromEuler(new(0, yaw, 0)));
        Body.CastAtPosition(playerEntity.Position + direction * distance, type);
    }

    /// <summary>Turns a part of the way, and returns by how many degrees it was off before.</summary>
    private float TurnTo(float wanted)
    {
        var off = MathF.IEEERemainder(wanted - yaw, 360);
        yaw += off * Quickness;
        return MathF.Abs(off);
    }

    private static float YawTo(Vector3 direction) => float.RadiansToDegrees(MathF.Atan2(direction.X, direction.Z));

    /// <summary>Holds the trigger for automatic fire, and pulls it again for each single shot.</summary>
    private void PullTrigger(WeaponAbilityScriptableObject? weapon, bool isSure, float seconds)
    {
        if (holdFor > 0)
        {
            if ((holdFor -= seconds) <= 0)
                Body.StopCast();

            return;
        }

        if ((waitFor -= seconds) > 0 || !isSure || Body.WeaponCooldown > 0)
            return;

        var isAutomatic = weapon?.FiringType == FiringType.FullAutomatic;
        holdFor = isAutomatic ? random.Range(0.4f, 1.2f) : 0.1f;
        waitFor = isAutomatic ? random.Range(0.2f, 0.6f) : random.Range(0.03f, 0.2f);
    }
}
