namespace Borvane.Game.Character;

/// <summary>The ways of one tick's input: from a bot, from the owner, and to the server and back.</summary>
public sealed partial class CharacterControl
{
    /// <summary>How much faster than the server reckons an owner may run: its own effects may end a tick later.</summary>
    private const float SpeedTolerance = 1.05f;

    private (Vector3 Position, Quaternion Rotation) lastPose;
    private bool enableReplay;

    private void OnTickServer(double length)
    {
        if (playerEntity.IsHumanPlayer)
        {
            if (!IsOwner)
                TakeRecord();

            return;
        }

        var record = CheckInput();
        Ability.LastReplicateTick = Time!.LocalTick;
        serverInputData = record;
        Simulate(record, asServer: true);
        playerEntity.CharacterAnimator.UpdateAnimator(record);
    }

    /// <summary>Runs the next record of a distant owner. Without one the character stands where it is.</summary>
    private void TakeRecord()
    {
        if (!IsOwnerActive)
            return;

        if (road.TryTake(out var record))
        {
            Ability.LastClientTick = Believable(road.View);
            Restrain(ref record);
            serverInputData = record;
            if (record.IsValid)
            {
                Ability.LastReplicateTick = record.ReplicateTick;
                Simulate(record, asServer: true);
            }

            road.Correct(State(record));
        }

        road.SendCorrection();
    }

    private void OnTickOwner(double length)
    {
        Reconcile();
        var record = CheckInput();
        if (!IsServer)
        {
            record = road.Send(record, (Position, Rotation) != lastPose);
            lastPose = (Position, Rotation);
        }

        serverInputData = record;
        clientInputData = record;
        if (record.IsValid)
        {
            Ability.LastReplicateTick = IsServer ? Time!.LocalTick : record.ReplicateTick;
            Simulate(record, asServer: false);
        }

        activeCharacterInput?.ResetInput();
        playerEntity.CharacterAnimator.UpdateAnimator(record);
    }

    /// <summary>Takes the place that the server says, and moves on from there with what it has not seen yet.</summary>
    private void Reconcile()
    {
        if (IsServer || !road.TryTakeCorrection(out var state))
            return;

        var before = Position;
        LastCorrection = new(state.Position, 0);
        enableReplay = !disableReconcileDuration.IsActive && disableReconcileDuration.StopTick < road.LastReconcileTick;
        if (enableReplay)
            (Position, Rotation) = (state.Position, state.Rotation);

        var weapons = playerEntity.WeaponManager;
        weapons.IsPredictedSwapping = state.IsSwapping;
        if (wasWeaponFiring && !state.IsWeaponFiring && road.LastReconcileTick >= weapons.LastPredictedFiringTick && weapons.IsWeaponAbilityActive)
            weapons.StopFire(asServer: false);

        var gadgets = playerEntity.GadgetManager;
        if (wasGadgetFiring && !state.IsGadgetFiring && road.LastReconcileTick >= gadgets.LastPredictedFiringTick && IsGadgetActive)
            gadgets.StopFire(asServer: false);

        if (!enableReplay)
            return;

        foreach (var record in road.Unconfirmed)
        {
            HandleRotation(record, MoveWithData(record, Time!.TickDelta));
            HandleMovementDirection(record);
            HandleSelectInventorySlot(record, asServer: false, isReplay: true);
        }

        LastCorrection = new(state.Position, Vector3.Distance(before, Position));
        smoothing?.Corrected(before, Position);
    }

    private ReconcileData State(in InputData record) => new(
        Position,
        Rotation,
        playerEntity.IsMovementControlDisabled.Value,
        playerEntity.IsRotationControlDisabled.Value,
        playerEntity.IsSwitchingWeapon.Value || record.IsSwapping,
        playerEntity.WeaponManager.IsWeaponAbilityActive,
        IsGadgetActive);

    /// <summary>The moment that the owner says it saw; it can't lie in the future or run backwards.</summary>
    private ViewTick Believable(ViewTick view)
    {
        var last = Ability.LastClientTick;
        var tick = Math.Min(view.Tick, Time!.LocalTick);
        return tick >= last.Tick ? view with { Tick = tick } : last;
    }

    /// <summary>What the owner must not decide: its states, and how fast it runs and how far a move throws.</summary>
    private void Restrain(ref InputData record)
    {
        if (!record.IsValid)
            return;

        record.IsMovementControlDisabled = playerEntity.IsMovementControlDisabled.Value;
        record.IsRotationControlDisabled = playerEntity.IsRotationControlDisabled.Value;
        record.Speed = Math.Clamp(record.Speed, 0, MoveSpeed * SpeedTolerance);
        Shorten(ref record.MoveHorizontal, ref record.MoveVertical, 1);
        Shorten(ref record.AimHorizontal, ref record.AimVertical, Math.Max(1, CastDistances.Max));
    }

    private static void Shorten(ref float x, ref float y, float longest)
    {
        var length = MathF.Sqrt(x * x + y * y);
        if (length > longest)
            (x, y) = (x / length * longest, y / length * longest);
    }
}
