using Borvane.Game.Abilities;
using Borvane.Game.Core;

namespace Borvane.Game.Combat;

/// <summary>
/// A weapon in one character's hands. The server and the owner's prediction fire alike, as both derive the spread from the tick.
/// </summary>
public sealed class WeaponAbilitySpec : AbilitySpec, IWeaponAbilitySpec, IAimAssistAbility
{
    private readonly WeaponAbilityScriptableObject weaponAbility;
    private readonly WeaponManager? weaponManager;
    private readonly IWeaponUserEntity? weaponUser;
    private readonly ProjectileManager? projectileManager;
    private readonly List<GameplayEffectSpec> onEquipEffectSpecs = [];
    private readonly List<GameplayEffectSpec> onFireEffectSpecs = [];
    private readonly RandomSource spreadSource = new(0);
    private int projectileIndex;
    private double nextShot;

    public WeaponAbilitySpec(AbstractAbilityScriptableObject ability, AbilitySystemCharacter owner, float level, bool isActive)
        : base(ability, owner, level, isActive)
    {
        weaponAbility = (WeaponAbilityScriptableObject)ability;

        // A client may receive a spec before its owner. Such a spec is only displayed, never run.
        weaponManager = owner?.Object.GetInParents<WeaponManager>();
        weaponUser = owner?.Object.GetInParents<IWeaponUserEntity>();
        projectileManager = owner?.Object.GetInParents<ProjectileManager>();
    }

    public override bool SupportsClientPrediction => true;

    public ProjectileData ProjectileData => weaponAbility.ProjectileData;

    AbstractAbilityScriptableObject IWeaponAbilitySpec.WeaponAbility => weaponAbility;

    public WeaponAbilityScriptableObject WeaponAbility => weaponAbility;

    public bool EnableAimAssist => weaponAbility.EnableAimAssist;

    public float AimAssistSpread => weaponAbility.AimAssistSpread;

    /// <summary>The ammunition that was left in the clip when the weapon was put away.</summary>
    public int CurrentAmmoInClip { get; set; }

    /// <summary>
    /// On the server: the weapon has been dropped, though its owner may not have equipped the one that replaced it.
    /// </summary>
    public bool IsGivenAway { get; set; }

    public float MaxAmmo => Owner.CurrentOf(weaponManager!.MaxAmmoAttribute);

    /// <summary>Degrees to either side by which a shot that is fired now may deviate. Aim assist adds to it.</summary>
    public float FiringSpread => weaponAbility.FiringPattern.FiringSpreadAngle + (weaponUser is { IsUsingAimAssist: true } ? AimAssistSpread : 0);

    /// <summary>
    /// The cooldown starts with the first shot of a burst, so the time since the last shot is checked too. Otherwise releasing
    /// the trigger early would allow a higher rate of fire.
    /// </summary>
    public override bool CanActivateAbility() =>
        Owner.AbilityTime.Tick >= nextShot && CheckWeaponSwapDelay().TimeRemaining <= 0 && base.CanActivateAbility();

    public override void InitializeAbility()
    {
        base.InitializeAbility();
        foreach (var effect in weaponAbility.OnEquipEffects)
            onEquipEffectSpecs.Add(Owner.ApplyOwn(effect));
    }

    public override IObservable<Unit> ActivateAbility()
    {
        projectileIndex = 0;
        ApplyCooldown();
        if (!weaponManager!.HasOwner)
            weaponManager.RaiseFired(this);

        return weaponAbility.FiringType == FiringType.FullAutomatic ? FireWhileHeld() : FireOnce();
    }

    public override void CancelAbility()
    {
        base.CancelAbility();
        TakeBack(onFireEffectSpecs);
    }

    /// <summary>Called when another weapon replaces this one: also removes the effects of carrying it.</summary>
    public void CancelAbilityOnEquip()
    {
        CancelAbility();
        TakeBack(onEquipEffectSpecs);
    }

    public void ApplyWeaponSwapEffect()
    {
        if (weaponAbility.WeaponSwapDelay is { } delay)
            Owner.ApplyOwn(delay);
    }

    public WeaponSwapDelayTime CheckWeaponSwapDelay()
    {
        if (weaponAbility.WeaponSwapDelay is not { } delay)
            return default;

        var left = Owner.GetGameplayEffectTimeData(delay.GameplayEffectTags.GrantedTags);
        return new(left.TimeRemaining, left.TotalDuration);
    }

    /// <summary>
    /// Returns the degrees by which one projectile of a volley deviates. Owner and server get the same for the same tick.
    /// </summary>
    public float CalculateDeflectionAngle(int projectileIndex, FiringPattern firingPattern, uint tick)
    {
        var spread = FiringSpread;
        spreadSource.Restart(unchecked((int)((uint)(projectileIndex + 1) * tick)));
        var pattern = firingPattern.ProjectileCount == 1 ? SpreadPattern.Random : firingPattern.SpreadPattern;
        return pattern switch
        {
            SpreadPattern.Uniform => -spread + 2 * spread * Math.Clamp(projectileIndex / (firingPattern.ProjectileCount - 1f), 0, 1),
            SpreadPattern.Random => spreadSource.Range(-spread, spread),
            _ => 0,
        };
    }

    public void GetCritValues(out float critChance, out float critMultiplier)
    {
        critChance = Owner.CurrentOf(weaponManager!.CriticalChanceAttribute) + Owner.CurrentOf(weaponManager.LuckAttribute);
        critMultiplier = Owner.CurrentOf(weaponManager.CriticalMultiplierAttribute);
    }

    public Quaternion GetFiringOrientation() => Owner.AbilityOrientation;

    private void ApplyCooldown()
    {
        if (Ability.Cooldown is not { } cooldown)
            return;

        var spec = Owner.MakeOutgoingSpec(cooldown, 1);
        if (weaponAbility.FiringType == FiringType.FullAutomatic)
        {
            var duration = MathF.Max(spec.TotalDuration, 1 / weaponAbility.FireRate);
            spec.SetDuration(duration).SetTotalDuration(duration);
        }

        Owner.ApplyGameplayEffectSpecToSelf(spec);
    }

    private IObservable<Unit> FireOnce()
    {
        if (Ability.Cost is { } cost)
            Owner.ApplyOwn(cost);

        if (weaponAbility.WeaponWindUpDelay > 0)
            return FireAfterWindUp(Owner.LastReplicateTick);

        FireVolley(Owner.LastReplicateTick);
        return Done;
    }

    private IObservable<Unit> FireAfterWindUp(uint tick) => WindUp().Select(_ =>
    {
        FireVolley(tick);
        return Unit.Default;
    });

    private IObservable<Unit> FireWhileHeld()
    {
        var tick = Owner.LastReplicateTick;
        var lastLocalTick = Owner.AbilityTime.Tick;
        var cost = Ability.Cost is { } asset ? Owner.MakeOutgoingSpec(asset, 1) : null;
        return WindUp()
            .SelectMany(_ => ObservableTimer.TimerTick(Owner.AbilityTime, TimeSpan.Zero, ObservableTimer.Seconds(1 / weaponAbility.FireRate)))
            .TakeWhile(_ => !weaponUser!.IsReloading.Value && CheckCost())
            .TakeUntil(IsActive.Where(active => !active))
            .Select(_ =>
            {
                tick += Owner.AbilityTime.Tick - lastLocalTick;
                lastLocalTick = Owner.AbilityTime.Tick;
                nextShot = lastLocalTick + 1 / (weaponAbility.FireRate * Owner.AbilityTime.TickDelta);
                if (cost is not null)
                    Owner.ApplyGameplayEffectSpecToSelf(cost);

                FireVolley(tick);
                return Unit.Default;
            });
    }

    private IObservable<double> WindUp() => ObservableTimer.TimerTick(Owner.AbilityTime, ObservableTimer.Seconds(weaponAbility.WeaponWindUpDelay));

    private void FireVolley(uint tick)
    {
        var orientation = GetFiringOrientation();
        var pattern = weaponAbility.FiringPattern;
        for (var i = 0; i < pattern.ProjectileCount; i++)
        {
            var angle = CalculateDeflectionAngle(i, pattern, tick) * MathF.PI / 180;
            GetCritValues(out var critChance, out var critMultiplier);
            projectileManager!.SpawnProjectile(new()
            {
                Caster = Owner,
                Ability = this,
                Orientation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, angle) * orientation,
                ProjectileIndex = projectileIndex++,
                Tick = tick,
                TeamId = weaponUser!.TeamId.Value,
                CriticalChance = critChance,
                CriticalMultiplier = critMultiplier,
            });
        }

        foreach (var effect in weaponAbility.OnFireEffects)
            onFireEffectSpecs.Add(Owner.ApplyOwn(effect));

        TriggerNoise();
    }

    private void TriggerNoise()
    {
        var profile = weaponAbility.NoiseProfile;
        var range = profile.NoiseRange * (Owner.CurrentOf(weaponAbility.NoiseRangeAttribute) + 1);
        weaponAbility.NoiseEvent.TriggerNoise(
            Owner.CurrentOf(weaponAbility.NoiseLevelAttribute), range, profile, Owner.Position, Owner.ObjectId);
        if (Owner.IsPredicted)
            weaponManager!.PlayShot(range);
        else
            weaponManager!.HandleOnFired(range);
    }

    private void TakeBack(List<GameplayEffectSpec> applied)
    {
        foreach (var spec in applied)
        {
            if (spec.GameplayEffect.CleanupOnCancel)
                Owner.RemoveGameplayEffectSpecFromSelf(spec);
        }

        applied.Clear();
    }
}
