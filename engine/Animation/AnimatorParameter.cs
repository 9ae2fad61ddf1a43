namespace Borvane.Engine;

public enum AnimatorParameterKind
{
    Float,
    Int,
    Bool,

    /// <summary>Stays set until a transition uses it.</summary>
    Trigger,
}

/// <summary>A value that game code writes and an animator's transitions and blends read.</summary>
/// <param name="Initial">Its value at the start.</param>
public readonly record struct AnimatorParameter(string Name, int Hash, AnimatorParameterKind Kind, AnimatorValue Initial);

/// <summary>The value of a parameter of any kind, as 32 bits.</summary>
public readonly record struct AnimatorValue(int Bits)
{
    public static implicit operator AnimatorValue(float value) => new(BitConverter.SingleToInt32Bits(value));

    public static implicit operator AnimatorValue(int value) => new(value);

    public static implicit operator AnimatorValue(bool value) => new(value ? 1 : 0);

    public float AsFloat => BitConverter.Int32BitsToSingle(Bits);

    public bool AsBool => Bits != 0;
}
