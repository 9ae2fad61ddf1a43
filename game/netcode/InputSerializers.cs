using Borvane.Game.Character;

namespace Borvane.Game.Netcode;

/// <summary>Serializes an owner's input, and the server's corrections of the predicted state.</summary>
internal static class InputSerializers
{
    public static void WriteInputData(ByteWriter to, InputData value)
    {
        to.WriteSigned((int)value.AimControl);
        to.WriteBool(value.IsMovementControlDisabled);
        to.WriteBool(value.IsRotationControlDisabled);
        to.WriteSingle(value.MoveHorizontal);
        to.WriteSingle(value.MoveVertical);
        to.WriteSingle(value.AimHorizontal);
        to.WriteSingle(value.AimVertical);
        to.WriteSigned((int)value.CharacterActions);
        to.WriteVector3(value.AttackPosition);
        to.WriteSingle(value.Speed);
        to.WriteUnsigned(value.Tick);
        to.WriteBool(value.CanFire);
        to.WriteSigned(value.WeaponSlot);
        to.WriteUnsigned(value.ReplicateTick);
    }

    public static InputData ReadInputData(ByteReader from) => new()
    {
        AimControl = (AimControl)from.ReadInt32(),
        IsMovementControlDisabled = from.ReadBool(),
        IsRotationControlDisabled = from.ReadBool(),
        MoveHorizontal = from.ReadSingle(),
        MoveVertical = from.ReadSingle(),
        AimHorizontal = from.ReadSingle(),
        AimVertical = from.ReadSingle(),
        CharacterActions = (CharacterActions)from.ReadInt32(),
        AttackPosition = from.ReadVector3(),
        Speed = from.ReadSingle(),
        Tick = from.ReadUInt32(),
        CanFire = from.ReadBool(),
        WeaponSlot = from.ReadInt32(),
        ReplicateTick = from.ReadUInt32(),
    };

    /// <summary><see cref="InputPrediction{TRecord, TState}"/> appends the tick of the input that this answers.</summary>
    public static void WriteReconcileData(ByteWriter to, ReconcileData value)
    {
        to.WriteVector3(value.Position);
        to.WriteRotation(value.Rotation);
        to.WriteBool(value.IsSwapping);
        to.WriteBool(value.IsMovementControlDisabled);
        to.WriteBool(value.IsRotationControlDisabled);
        to.WriteBool(value.IsWeaponFiring);
        to.WriteBool(value.IsGadgetFiring);
    }

    public static ReconcileData ReadReconcileData(ByteReader from) => new()
    {
        Position = from.ReadVector3(),
        Rotation = from.ReadRotation(),
        IsSwapping = from.ReadBool(),
        IsMovementControlDisabled = from.ReadBool(),
        IsRotationControlDisabled = from.ReadBool(),
        IsWeaponFiring = from.ReadBool(),
        IsGadgetFiring = from.ReadBool(),
    };
}
