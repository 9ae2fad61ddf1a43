using Borvane.Game.Abilities;
using Borvane.Game.Combat;

namespace Borvane.Game.Character;

/// <summary>What one record does to the character, alike on both sides.</summary>
public sealed partial class CharacterControl
{
    // Squares of lengths: a push of the stick that turns, and a change of direction that others are told.
    private const float SmallestTurn = 0.1f;
    private const float SmallestNews = 0.02f;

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

        // An owner sees others where they were, so only the server knows who is in whose way.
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

        // Who turns to fire also fires from where the barrel is then, or the shot would pass by.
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

        // Others need it exactly only when a move begins, and turn with the pointer in nearly every tick.
        if (IsServer && (record.IsCastingHeroAbility || Vector3.DistanceSquared(direction, nonPredictedMovementAbility.Value) > SmallestNews))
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

    /// <summary>Whichever trigger was pulled first keeps the other from being pulled.</summary>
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

    /// <summary>New ones come by themselves. Both sides begin with the record that threw the last, or the owner would see the wait begin twice.</summary>
    private void HandleEmptyGadget(bool asServer)
    {
        // It is paid for already; what is left is counted at the end of the tick.
        if (Ability.AttributeComponent.GetAttributeValue(playerEntity.GadgetChargeAttribute, out var charge)
            && charge.BaseValue <= 0
            && Ability.CurrentOf(playerEntity.MaxGadgetChargeAttribute) > 0)
            playerEntity.GadgetManager.Reload(asServer);
    }

    /// <summary>Nothing can be thrown while the hands are with the weapon.</summary>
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
