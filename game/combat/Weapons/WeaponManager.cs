using Borvane.Game.Abilities;
using WQZ.Audio;

namespace Borvane.Game.Combat;

/// <summary>
/// The weapon in a character's hands and its reload: the authoritative ones on the server, and the owner's predicted copies.
/// Shots, reloads and changes of weapon all start here.
/// </summary>
public sealed class WeaponManager : NetworkComponent
{
    /// <summary>The share of a reload that may be left when it ends normally, as owner and server may differ a little.</summary>
    private const float NearlyReloaded = 0.15f;

    private readonly ReactivePropertySync<WeaponAbilityScriptableObject?> weaponAbility = new();
    private readonly SyncValue<AbilitySpec?> weaponAbilitySpec = new();
    private readonly ReactivePropertySync<AbilitySpec?> reloadAbilitySpec = new();
    private readonly NetworkCall<WeaponAbilityScriptableObject?> equipWeapon = new(CallKind.Server);
    private readonly NetworkCall<float> fired = new(CallKind.Observers);

    private readonly ReactiveProperty<AbilitySpec?> predictedWeaponAbilitySpec = new();
    private readonly ReactiveProperty<AbilitySpec?> predictedReloadAbilitySpec = new();
    private readonly ReactiveProperty<bool> isPredictedSwapping = new();
    private readonly ReactiveProperty<bool> shouldReload = new();
    private readonly ReactiveProperty<float> reloadDurationPercentage = new();
    private readonly CompositeDisposable serverDisposables = [];
    private readonly CompositeDisposable clientDisposables = [];
    private WeaponAbilitySpec? weaponAbilitySpecServer;
    private AbilitySpec? reloadAbilitySpecServer;
    private IWeaponUserEntity weaponUser = null!;

    /// <summary>Raised once for each activation that starts.</summary>
    public event Action<WeaponAbilitySpec>? OnFired;

    public required ReloadingAbilityScriptableObject ReloadAbility { get; init; }

    public required AttributeScriptableObject LuckAttribute { get; init; }

    public required AttributeScriptableObject CriticalChanceAttribute { get; init; }

    public required AttributeScriptableObject CriticalMultiplierAttribute { get; init; }

    public required AttributeScriptableObject MaxAmmoAttribute { get; init; }

    /// <summary>Characters with this tag can't fire.</summary>
    public GameplayTag? DisableFiringTag { get; init; }

    public IReadOnlyReactiveProperty<WeaponAbilityScriptableObject?> WeaponAbility => weaponAbility;

    public AbilitySpec? WeaponAbilitySpec => weaponAbilitySpec.Value;

    public AbilitySpec? ReloadAbilitySpec => reloadAbilitySpec.Value;

    public IReadOnlyReactiveProperty<AbilitySpec?> PredictedWeaponAbilitySpec => predictedWeaponAbilitySpec;

    public IReadOnlyReactiveProperty<AbilitySpec?> PredictedReloadAbilitySpec => predictedReloadAbilitySpec;

    /// <summary>Whether the owner has requested another weapon and the server has not answered yet.</summary>
    public bool IsPredictedSwapping
    {
        get => isPredictedSwapping.Value;
        set => isPredictedSwapping.Value = value;
    }

    /// <summary>The owner's tick in which its predicted weapon last began to fire.</summary>
    public uint LastPredictedFiringTick { get; private set; }

    /// <summary>Tells the owner's input that the clip is empty.</summary>
    public IReadOnlyReactiveProperty<bool> ShouldReload => shouldReload;

    /// <summary>The share of the owner's reload that is still to run.</summary>
    public IReadOnlyReactiveProperty<float> ReloadDurationPercentage => reloadDurationPercentage;

    public float WeaponRange => weaponAbility.Value?.ProjectileData.Range ?? 0;

    public WeaponRarity WeaponRarity => weaponAbility.Value?.WeaponRarity ?? 0;

    public FiringType WeaponFiringType => weaponAbility.Value?.FiringType ?? 0;

    public float WeaponCooldown => weaponAbility.Value?.Cooldown?.GameplayEffect.DurationMultiplier ?? 0;

    public bool IsWeaponAbilityActive => (predictedWeaponAbilitySpec.Value ?? weaponAbilitySpec.Value)?.IsActive.Value ?? false;

    public bool IsReloadAbilityActive => (predictedReloadAbilitySpec.Value ?? reloadAbilitySpec.Value)?.IsActive.Value ?? false;

    /// <summary>True for stunned characters and during a roll, for example.</summary>
    public bool IsFiringDisabled =>
        DisableFiringTag is not null && weaponUser.AbilitySystemCharacter.GrantedGameplayTags.Contains(DisableFiringTag);

    private bool IsHostOwner => IsOwner && IsServer;

    private bool UsesPrediction => IsOwner && !IsServer;

    /// <summary>
    /// Whether it is time to reload. Reads the attribute itself, as the displayed ammunition is still the last weapon's just
    /// after a swap, and 0 at the start of a life.
    /// </summary>
    private bool IsEmpty =>
        weaponAbility.Value is not null
        && !weaponUser.IsMovementAbilityActive.Value
        && weaponUser.AbilitySystemCharacter.CurrentOf(ReloadAbility.AmmoAttribute) < 1;

    public AbilitySpec? GetAbilitySpec() => UsesPrediction ? predictedWeaponAbilitySpec.Value : weaponAbilitySpec.Value;

    public IReadOnlyReactiveProperty<AbilitySpec?> GetReloadAbilitySpec() => UsesPrediction ? predictedReloadAbilitySpec : reloadAbilitySpec;

    /// <summary>On the server: creates the reload ability of this character.</summary>
    public void ServerInitialize()
    {
        reloadAbilitySpecServer = ReloadAbility.CreateSpec(weaponUser.AbilitySystemCharacter);
        reloadAbilitySpec.Value = reloadAbilitySpecServer;
    }

    public void EquipWeapon(WeaponAbilityScriptableObject weapon) =>
        EquipWeapon((WeaponAbilitySpec)weapon.CreateSpec(weaponUser.AbilitySystemCharacter));

    /// <summary>On the server: equips a weapon in the state in which it was left in its slot.</summary>
    public void EquipWeapon(WeaponAbilitySpec weaponSpec)
    {
        if (!IsServer)
            return;

        weaponAbilitySpecServer?.CancelAbilityOnEquip();
        weaponAbility.Value = weaponSpec.WeaponAbility;
        weaponAbilitySpecServer = weaponSpec;
        weaponAbilitySpec.Value = weaponSpec;
        weaponSpec.ApplyWeaponSwapEffect();
        weaponSpec.InitializeAbility();
    }

    public void Fire(bool asServer)
    {
        if (HasOwner && Predicted(asServer) is { } predicted && predicted.CanActivateAbility())
        {
            OnFired?.Invoke(predicted);
            LastPredictedFiringTick = weaponUser.AbilitySystemCharacter.LastReplicateTick;
            predicted.Run(clientDisposables);
        }

        if (Authoritative(asServer) is not { } spec)
            return;

        // A client that has picked up a weapon but never equipped it still fires the one it has dropped: equip the new one for
        // it.
        if (spec.IsGivenAway && Get<Items.CharacterInventory>() is { } inventory)
            inventory.SwapToSlot(inventory.CurrentSelectedSlotIndex.Value);
        else
            spec.Run(serverDisposables, _ => SendWeaponAgain());
    }

    public void StopFire(bool asServer)
    {
        Predicted(asServer)?.CancelAbility();
        Authoritative(asServer)?.CancelAbility();
    }

    public void CancelFireAbility() => weaponAbilitySpecServer?.CancelAbility();

    /// <summary>Used by the owner's input.</summary>
    public bool CanFire() =>
        !IsReloadAbilityActive
        && predictedWeaponAbilitySpec.Value?.CanActivateAbility() != false
        && !IsPredictedSwapping
        && !IsFiringDisabled;

    public void Reload(bool asServer)
    {
        if (asServer && reloadAbilitySpecServer is { } spec)
        {
            spec.Run(serverDisposables, hasReloaded =>
            {
                // Only syncs actual reloads, as a client may ask to reload a full weapon in every tick.
                if (hasReloaded)
                    reloadAbilitySpec.SetValueAndForceNotify(reloadAbilitySpecServer);
            });
        }
        else if (!asServer && HasOwner && predictedReloadAbilitySpec.Value is { } predicted && predicted.CanActivateAbility())
        {
            weaponAbility.Value?.OnReloadSfx?.Play(Position);
            predicted.Run(clientDisposables);
        }
    }

    /// <summary>Cancels the reload because of a swap, a pick-up or a movement ability.</summary>
    public void EndReloadAbility()
    {
        if (IsServer)
            reloadAbilitySpec.Value?.CancelAbility();
        else
            CancelPredictiveReload();
    }

    internal void RaiseFired(WeaponAbilitySpec spec) => OnFired?.Invoke(spec);

    /// <summary>On the server: sends the sound of a shot to all clients.</summary>
    internal void HandleOnFired(float noiseRange) => fired.Send(noiseRange);

    protected override void Register(NetworkMembers members) => members
        .Add(weaponAbility, weaponAbilitySpec, reloadAbilitySpec)
        .Add(equipWeapon, EquipWhatIsHeld)
        .Add(fired, HearShot);

    protected override void Created() => weaponUser = Get<IWeaponUserEntity>()!;

    protected override void ServerStarted() => ServerInitialize();

    protected override void ClientOwnershipChanged()
    {
        clientDisposables.Clear();
        if (!IsOwner)
            return;

        weaponAbility.Listen(this, clientDisposables, OnWeaponAbilitySynced);
    }

    protected override void Update()
    {
        if (IsServer && (!weaponUser.IsHumanPlayer || IsOwnerLocal) && IsEmpty && reloadAbilitySpecServer is { } own && own.CanActivateAbility())
            Reload(asServer: true);

        if (!IsOwner || predictedReloadAbilitySpec.Value is not { } reload)
            return;

        // If the cooldown disappears long before its end, the server has cancelled the reload, as for a kicked character.
        var left = reload.CheckCooldown();
        if (left.TotalDuration == 0 && reloadDurationPercentage.Value > NearlyReloaded)
            reload.CancelAbility();

        shouldReload.Value = !IsServer && IsEmpty && !reload.IsActive.Value && !IsPredictedSwapping;
        reloadDurationPercentage.Value = left.TotalDuration == 0 ? 0 : left.TimeRemaining / left.TotalDuration;
    }

    protected override void ServerStopped() => serverDisposables.Clear();

    protected override void ClientStopped() => clientDisposables.Clear();

    protected override void NetworkStopped()
    {
        weaponAbilitySpecServer = null;
        reloadAbilitySpecServer = null;
        predictedWeaponAbilitySpec.Value = null;
        predictedReloadAbilitySpec.Value = null;
        LastPredictedFiringTick = 0;
        shouldReload.Value = false;
        IsPredictedSwapping = false;
        reloadDurationPercentage.Value = 0;
    }

    /// <summary>Ignored by the shooter, who has heard the sound when firing.</summary>
    private void HearShot(float noiseRange)
    {
        if (!IsOwner)
            PlayShot(noiseRange);
    }

    internal void PlayShot(float noiseRange)
    {
        if (weaponAbility.Value is not { OnFiredSfxList: { Count: > 0 } sounds }
            || !AudioManager.HasInstance
            || !ServiceLocator.TryResolve<AudioPositionModel>(out var ears))
            return;

        var distance = (ears.Position.Value - Position).Flat().LengthSquared();
        if (distance >= noiseRange * noiseRange)
            return;

        // A shot within a metre is played without a direction.
        var sound = sounds[World.Random.Range(0, sounds.Count)];
        AudioManager.Instance.PlayAudio(
            new PositionalAudioClipContext(
                sound.AudioClip, sound.AudioMixerGroup, sound.Delay, sound.Loop, noiseRange, sound.VolumeCurve, spatialBlend: distance < 1 ? 0 : 1),
            Position);
    }

    private WeaponAbilitySpec? Predicted(bool asServer) => !asServer || IsHostOwner ? predictedWeaponAbilitySpec.Value as WeaponAbilitySpec : null;

    private WeaponAbilitySpec? Authoritative(bool asServer) => asServer || IsHostOwner ? weaponAbilitySpecServer : null;

    private void SendWeaponAgain()
    {
        weaponAbilitySpec.Value = null;
        weaponAbilitySpec.Value = weaponAbilitySpecServer;
    }

    private void OnWeaponAbilitySynced(WeaponAbilityScriptableObject? weapon)
    {
        if (weapon is null)
            return;

        (predictedWeaponAbilitySpec.Value as WeaponAbilitySpec)?.CancelAbilityOnEquip();
        predictedWeaponAbilitySpec.Value = weapon.CreateSpec(weaponUser.AbilitySystemCharacter);
        CancelPredictiveReload();
        predictedReloadAbilitySpec.Value = ReloadAbility.CreateSpec(weaponUser.AbilitySystemCharacter);
    }

    private void CancelPredictiveReload()
    {
        predictedReloadAbilitySpec.Value?.CancelAbility();
        shouldReload.Value = false;
    }

    /// <summary>
    /// Equips a weapon for a client only if its inventory holds it, and in the state in which it was left there.
    /// </summary>
    private void EquipWhatIsHeld(WeaponAbilityScriptableObject? weapon)
    {
        if (weapon is not null && Get<Items.CharacterInventory>() is { } inventory && inventory.TryFindSlot(weapon, out var slot))
            inventory.SwapToSlot(slot);
    }
}
