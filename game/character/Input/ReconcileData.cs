namespace Borvane.Game.Character;

/// <summary>Where the server has a character after one of its records.</summary>
public record struct ReconcileData(
    Vector3 Position,
    Quaternion Rotation,
    bool IsMovementControlDisabled,
    bool IsRotationControlDisabled,
    bool IsSwapping,
    bool IsWeaponFiring,
    bool IsGadgetFiring);
