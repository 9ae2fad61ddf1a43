using Borvane.Game.Abilities;
using Borvane.Game.Combat;

namespace Borvane.Game.Character;

/// <summary>Simulates one record, in the same way on owner and server.</summary>
public sealed partial class CharacterControl
{
    // Squared lengths: the stick's dead zone for turning, and the smallest change of direction that is sent to others.
    private const float SmallestTurn = 0.1f;
    private const float SmallestChange = 0.02f;

    private AbilitySystemCharacter Ability => playerEntity.AbilitySystemCharacter;

    private AbilitySpec? HeroSpec => AbilityManager.GetAbilitySpec(AbilityType.HeroAbility)?.Value;

    private bool IsGadgetActive => playerEntity.GadgetManager.IsGadgetAbilityActive;

    private void Simulate(in InputData record, bool asServer)
    {
        HandleRotation(record, MoveWithData(record, Time!.TickDelta));
        HandleMovementDirection(record);
        HandleReloading(record, asServer);
        HandleSelectInventorySlot(record, asServer, isReplay: false);
        life.IsUsingAimAssist = record.IsUsingAimAssist;
        HandleFiring(record, asServer);
        HandleAbilities(record);
        HandleEmptyGadget(asServer);
    }

    private Vector3 MoveWithData(in InputData record, double delta)
    {
        if (record.IsMovementControlDisabled)
            return default;

        var before = Position;
        var direction = new Vector3(record.MoveHorizontal, 0, record.MoveVertical).Unit();
        var step = (direction * record.Speed + World.Options.Gravity) * (float)delta;

        // An owner sees the others in the past, so only the server can move overlapping characters apart.
        Mover.Move(IsServer ? step + Mover.GiveWay() : step);
        return Position - before;
    }

    private void HandleRotation(in InputData record, Vector3 displacement)
    {
        if (record.IsRotationControlDisabled)
            return;

        var towards = Vector3.Zero;
        if (LookAtMouse || record.IsAttacking)
            towards = (record.AttackPosition + displacement - Position).Flat().Unit();
        else if (record.MoveHorizontal * record.MoveHorizontal > SmallestTurn || record.MoveVertical * record.MoveVertical > SmallestTurn)
            towards = new(record.MoveHorizontal, 0, record.MoveVertical);

        var rotation = towards == Vector3.Zero ? Rotation : Rotations.Look(towards);
        Ability.AbilityOrientation = rotation;
        Rotation = rotation;

        // Updated after the turn, as a shot from the muzzle's old position would miss.
        Ability.AbilityPosition = Ability.ProjectileMount?.Position ?? Position;
    }

    private void HandleMovementDirection(in InputData record)
    {
        var aim = new Vector3(record.AimHorizontal, 0, record.AimVertical);
        var move = new Vector3(record.MoveHorizontal, 0, record.MoveVertical);
        var direction = aim != Vector3.Zero ? aim
            : !life.UseAimForDirection && move != Vector3.Zero ? move
            : Vector3.Transform(Vector3.UnitZ, Rotation);
        life.AbilityDirection = direction;

        // Others need the exact direction only when a move begins, but it changes with the pointer in nearly every tick.
        if (IsServer && (record.IsCastingHeroAbility || Vector3.DistanceSquared(direction, nonPredictedMovementAbility.Value) > SmallestChange))
            nonPredictedMovementAbility.Value = direction;
    }

    private void HandleReloading(in InputData record, bool asServer)
    {
        if (record.IsReloading && !playerEntity.IsReloading.Value)
            playerEntity.WeaponManager.Reload(asServer);
    }

    private void HandleSelectInventorySlot(in InputData record, bool asServer, bool isReplay)
    {
        if (record.IsSwapping)
        {
            var inventory = playerEntity.CharacterInventory;
            if (!isReplay && !life.WasSwapping && !inventory.CanSwapToSlot(record.WeaponSlot))
                OnTrySwapToWeaponFail.Execute(record.WeaponSlot);

            if (!asServer)
                playerEntity.WeaponManager.IsPredictedSwapping = true;

            if (IsServer)
                inventory.SwapToSlot(record.WeaponSlot);
        }

        life.WasSwapping = record.IsSwapping;
    }

    /// <summary>Weapon and gadget are never fired together: the one whose trigger was pulled first blocks the other.</summary>
    private void HandleFiring(in InputData record, bool asServer)
    {
        if (life.FiringType == FiringType.Weapon || (life.FiringType == FiringType.None && record.IsAttacking))
            HandleWeaponFiring(record, asServer);
        else if (life.FiringType == FiringType.Gadget || record.IsCastingGadgetAbility)
            HandleGadgetFiring(record, asServer);
    }

    private void HandleWeaponFiring(in InputData record, bool asServer)
    {
        var weapons = playerEntity.WeaponManager;
        var isPulled = record is { IsAttacking: true, IsReloading: false, IsSwapping: false };
        var repeats = record.AimControl == AimControl.Directional
            && weapons.WeaponAbility.Value is { JoystickControlActivationType: ActivationType.OnButtonHold };
        if (isPulled && (repeats || !life.WasWeaponFiring) && record.CanFire)
        {
            life.FiringType = FiringType.Weapon;
            life.WasWeaponFiring = true;
            weapons.Fire(asServer);
            return;
        }

        if (life.WasWeaponFiring)
        {
            if (isPulled && !IsHandBusy && !weapons.IsFiringDisabled)
                return;

            weapons.StopFire(asServer);
            life.WasWeaponFiring = false;
            life.FiringType = FiringType.None;
        }
        else if (!isPulled)
        {
            life.FiringType = FiringType.None;
        }
    }

    private void HandleGadgetFiring(in InputData record, bool asServer)
    {
        var gadgets = playerEntity.GadgetManager;
        if (IsHandBusy || record.IsReloading || record.IsSwapping || record.IsCancellingAim)
        {
            gadgets.CancelFire(asServer);
            LetGo();
        }
        else if (!record.IsCastingGadgetAbility)
        {
            if (!life.WasGadgetFiring)
                return;

            gadgets.StopFire(asServer);
            LetGo();
        }
        else if (!life.WasGadgetFiring)
        {
            life.FiringType = FiringType.Gadget;
            life.WasGadgetFiring = true;
            gadgets.Fire(asServer);
        }
        else if (!playerEntity.IsWindingUpGadget.Value)
        {
            gadgets.WindUp(asServer);
        }

        void LetGo()
        {
            life.WasGadgetFiring = false;
            life.FiringType = FiringType.None;
        }
    }

    /// <summary>
    /// Reloads an empty gadget automatically. Both sides start this with the record that used the last charge; otherwise the
    /// owner would see the reload start twice.
    /// </summary>
    private void HandleEmptyGadget(bool asServer)
    {
        // Uses the base value, which the cost has already reduced. The current value follows at the end of the tick.
        if (Ability.AttributeComponent.GetAttributeValue(playerEntity.GadgetChargeAttribute, out var charge)
            && charge.BaseValue <= 0
            && Ability.CurrentOf(playerEntity.MaxGadgetChargeAttribute) > 0)
            playerEntity.GadgetManager.Reload(asServer);
    }

    /// <summary>Gadgets can't be thrown during a weapon swap or a reload.</summary>
    public bool IsHandBusy =>
        playerEntity.IsSwitchingWeapon.Value || playerEntity.WeaponManager.IsPredictedSwapping || playerEntity.IsReloading.Value;

    private void HandleAbilities(in InputData record)
    {
        if (record.IsCastingHeroAbility && !life.WasCastingHeroAbility)
            AbilityManager.ActivateAbility(AbilityType.HeroAbility);

        if (record.IsCastingSupportAbility && !life.WasCastingSupportAbility)
            AbilityManager.ActivateAbility(AbilityType.SupportAbility);

        life.WasCastingHeroAbility = record.IsCastingHeroAbility;
        life.WasCastingSupportAbility = record.IsCastingSupportAbility;
    }
}
