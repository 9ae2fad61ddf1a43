namespace Borvane.Game.Character;

/// <summary>One tick of a character's input. The owner simulates it, and then the server does.</summary>
public record struct InputData : IInputRecord<InputData>
{
    public AimControl AimControl;
    public bool IsMovementControlDisabled;
    public bool IsRotationControlDisabled;

    /// <summary>World x of the direction of movement.</summary>
    public float MoveHorizontal;

    /// <summary>World z of the direction of movement.</summary>
    public float MoveVertical;

    public float AimHorizontal;
    public float AimVertical;
    public CharacterActions CharacterActions;

    /// <summary>The point that the character aims at.</summary>
    public Vector3 AttackPosition;

    /// <summary>Metres a second.</summary>
    public float Speed;

    /// <summary>The server's tick when the input was made, as estimated by the owner.</summary>
    public uint Tick;

    public bool CanFire;

    /// <summary>The inventory slot that the source has selected, from 1.</summary>
    public int WeaponSlot;

    /// <summary>Set when the record is sent. Ignored in comparisons.</summary>
    public uint ReplicateTick { get; set; }

    public readonly bool IsAttacking => Has(CharacterActions.Attack);

    public readonly bool IsReloading => Has(CharacterActions.Reload);

    public readonly bool IsSwapping => Has(CharacterActions.IsSwapping);

    public readonly bool IsCastingSupportAbility => Has(CharacterActions.SupportAbility);

    public readonly bool IsCastingHeroAbility => Has(CharacterActions.HeroAbility);

    public readonly bool IsCastingGadgetAbility => Has(CharacterActions.GadgetAbility);

    public readonly bool IsAiming => Has(CharacterActions.Aim);

    public readonly bool IsCancellingAim => Has(CharacterActions.CancelAim);

    public readonly bool IsUsingAimAssist => Has(CharacterActions.AimAssist);

    /// <summary>Whether it contains any input. The default record doesn't, and isn't simulated.</summary>
    public readonly bool IsValid => !Equals(default);

    public readonly bool HoldsSameAs(in InputData other) => CharacterActions == other.CharacterActions;

    public readonly bool Equals(InputData other) =>
        AimControl == other.AimControl
        && IsMovementControlDisabled == other.IsMovementControlDisabled
        && IsRotationControlDisabled == other.IsRotationControlDisabled
        && MoveHorizontal.Equals(other.MoveHorizontal)
        && MoveVertical.Equals(other.MoveVertical)
        && AimHorizontal.Equals(other.AimHorizontal)
        && AimVertical.Equals(other.AimVertical)
        && CharacterActions == other.CharacterActions
        && AttackPosition == other.AttackPosition
        && Speed.Equals(other.Speed)
        && Tick == other.Tick
        && CanFire == other.CanFire
        && WeaponSlot == other.WeaponSlot;

    public override readonly int GetHashCode()
    {
        var hash = new HashCode();
        hash.Add(IsMovementControlDisabled);
        hash.Add(IsRotationControlDisabled);
        hash.Add(new Vector4(MoveHorizontal, MoveVertical, AimHorizontal, AimVertical));
        hash.Add(CharacterActions);
        hash.Add(AttackPosition);
        hash.Add(Speed);
        hash.Add(Tick);
        hash.Add(CanFire);
        hash.Add(WeaponSlot);
        return hash.ToHashCode();
    }

    private readonly bool Has(CharacterActions action) => (CharacterActions & action) != 0;
}
