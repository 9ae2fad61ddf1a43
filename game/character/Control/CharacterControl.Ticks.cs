namespace Borvane.Game.Character;

/// <summary>
/// Passes the input of each tick on: from a bot, or from the owner to the server, which sends corrections back.
/// </summary>
public sealed partial class CharacterControl
{
    /// <summary>
    /// A host's own character is simulated by its client side. Only the state of its weapon swap is updated here.
    /// </summary>
    private void OnTickServer(double length)
    {
        if (!playerEntity.IsHumanPlayer)
            HandleBotInput();
        else if (!IsOwner)
            HandleInput();
        else
            playerEntity.WeaponManager.IsPredictedSwapping = IsSwapping;
    }

    private void HandleBotInput()
    {
        life.Record = CheckInput();
        Ability.LastReplicateTick = Time!.LocalTick;
        SimulateOnServer();
        playerEntity.CharacterAnimator.UpdateAnimator(life.Record);
    }

    /// <summary>Runs the next record of a remote owner. Without one the character stands still.</summary>
    private void HandleInput()
    {
        if (!IsOwnerActive)
            return;

        if (prediction.TryTake(out var record))
        {
            Ability.LastClientTick = Believable(prediction.View);
            if (record.IsValid)
                Ability.LastReplicateTick = record.ReplicateTick;

            life.Record = Restrain(record);
            SimulateOnServer();
            prediction.Correct(State);
        }

        prediction.SendCorrection();
    }

    /// <summary>The server decides whether the character may move and turn, whatever the record says.</summary>
    private void SimulateOnServer()
    {
        if (!life.Record.IsValid)
            return;

        life.Record.IsMovementControlDisabled = playerEntity.IsMovementControlDisabled.Value;
        life.Record.IsRotationControlDisabled = playerEntity.IsRotationControlDisabled.Value;
        Simulate(life.Record, asServer: true);
    }

    private void OnTickOwner(double length)
    {
        Reconcile();
        var record = CheckInput();
        if (!IsServer)
        {
            record = prediction.Send(record, (Position, Rotation) != life.LastPose);
            life.LastPose = (Position, Rotation);
        }

        life.Record = record;
        if (record.IsValid)
        {
            Ability.LastReplicateTick = IsServer ? Time!.LocalTick : record.ReplicateTick;
            Simulate(record, asServer: false);
        }

        life.Source?.ResetInput();
        playerEntity.CharacterAnimator.UpdateAnimator(record);
    }

    /// <summary>Applies the server's state, then replays the records that the server has not confirmed yet.</summary>
    private void Reconcile()
    {
        if (IsServer || !prediction.TryTakeCorrection(out var state))
            return;

        var before = Position;
        var enableReplay = !life.DisableReconcileDuration.IsActive && life.DisableReconcileDuration.StopTick < prediction.LastReconcileTick;
        if (enableReplay)
        {
            Position = state.Position;
            Rotation = state.Rotation;
        }

        var weapons = playerEntity.WeaponManager;
        weapons.IsPredictedSwapping = state.IsSwapping;
        if (life.WasWeaponFiring && !state.IsWeaponFiring && prediction.LastReconcileTick >= weapons.LastPredictedFiringTick && weapons.IsWeaponAbilityActive)
            weapons.StopFire(asServer: false);

        var gadgets = playerEntity.GadgetManager;
        if (life.WasGadgetFiring && !state.IsGadgetFiring && prediction.LastReconcileTick >= gadgets.LastPredictedFiringTick && IsGadgetActive)
            gadgets.StopFire(asServer: false);

        if (enableReplay)
            Replay();

        life.LastCorrection = new(state.Position, Vector3.Distance(before, Position));
        smoothing?.Corrected(before, Position);
    }

    /// <summary>Repeats the movement of the unconfirmed records. Weapons and abilities aren't used a second time.</summary>
    private void Replay()
    {
        foreach (var record in prediction.Unconfirmed)
        {
            if (!record.IsValid)
                continue;

            HandleRotation(record, MoveWithData(record, Time!.TickDelta));
            HandleMovementDirection(record);
            HandleSelectInventorySlot(record, asServer: false, isReplay: true);
        }
    }

    private bool IsSwapping => playerEntity.IsSwitchingWeapon.Value || life.Record.IsSwapping;

    private ReconcileData State => new(
        Position,
        Rotation,
        playerEntity.IsMovementControlDisabled.Value,
        playerEntity.IsRotationControlDisabled.Value,
        IsSwapping,
        playerEntity.WeaponManager.IsWeaponAbilityActive,
        IsGadgetActive);

    /// <summary>Limits the tick that the owner claims to see: it can't be in the future or before the last one.</summary>
    private ViewTick Believable(ViewTick view)
    {
        var last = Ability.LastClientTick;
        var tick = Math.Min(view.Tick, Time!.LocalTick);
        return tick >= last.Tick ? view with { Tick = tick } : last;
    }

    /// <summary>Limits what the owner must not decide: how fast it runs, and how far its kick sends others.</summary>
    private InputData Restrain(InputData record)
    {
        record.Speed = Math.Clamp(record.Speed, 0, MoveSpeed);
        Shorten(ref record.MoveHorizontal, ref record.MoveVertical);
        Shorten(ref record.AimHorizontal, ref record.AimVertical);
        return record;
    }

    private static void Shorten(ref float x, ref float y)
    {
        var length = MathF.Sqrt(x * x + y * y);
        if (length > 1)
            (x, y) = (x / length, y / length);
    }
}
