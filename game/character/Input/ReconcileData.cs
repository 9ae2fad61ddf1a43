namespace Borvane.Game.Character;

/// <summary>The server's state of a character after it has run a record.</summary>
public record struct ReconcileData(
    Vector3 Position,
    Quaternion Rotation,
    bool IsMovementControlDisabled,
    bool IsRotationControlDisabled,
    bool IsSwapping,
    bool IsWeaponFiring,
    bool IsGadgetFiring);
