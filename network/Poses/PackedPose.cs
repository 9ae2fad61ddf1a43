namespace Borvane.Network;

/// <summary>A position in centimetres and a direction in 256 steps.</summary>
public readonly record struct PackedPose(short X, short Y, short Z, byte Yaw, bool Jumps)
{
    private const float Unit = 100;
    private const int HasHeight = 1;
    private const int HasJumped = 2;

    /// <summary>How many bits <see cref="Marks"/> take.</summary>
    public const int MarkBits = 2;

    public Vector3 Position => new(X / Unit, Y / Unit, Z / Unit);

    /// <summary>The yaw in radians; 0 looks along z.</summary>
    public float Angle => Yaw * MathF.Tau / 256;

    /// <summary>Flags that the reader needs before it reads the rest.</summary>
    public int Marks => (Y != 0 ? HasHeight : 0) | (Jumps ? HasJumped : 0);

    public static PackedPose Of(Vector3 position, Quaternion rotation, bool jumps)
    {
        var forward = Vector3.Transform(Vector3.UnitZ, rotation);
        var turns = MathF.Atan2(forward.X, forward.Z) / MathF.Tau;
        return new(Pack(position.X), Pack(position.Y), Pack(position.Z), (byte)(int)MathF.Round(turns * 256), jumps);
    }

    public void Write(ByteWriter to)
    {
        to.WriteInt16(X);
        to.WriteInt16(Z);
        to.WriteByte(Yaw);
        if (Y != 0)
            to.WriteInt16(Y);
    }

    public static PackedPose Read(ByteReader from, int marks)
    {
        var x = from.ReadInt16();
        var z = from.ReadInt16();
        var yaw = from.ReadByte();
        return new(x, (marks & HasHeight) != 0 ? from.ReadInt16() : (short)0, z, yaw, (marks & HasJumped) != 0);
    }

    private static short Pack(float value) => (short)Math.Clamp(MathF.Round(value * Unit), short.MinValue, short.MaxValue);
}
