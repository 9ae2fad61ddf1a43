namespace Borvane.Network;

/// <summary>A rotation in 32 bits: which component is the largest, and the other three in ten bits each.</summary>
internal static class PackedRotation
{
    private const float Most = 0.70710653f;
    private const int Steps = 511;

    public static uint Pack(Quaternion rotation)
    {
        Span<float> parts = [rotation.X, rotation.Y, rotation.Z, rotation.W];
        var largest = 0;
        for (var i = 1; i < 4; i++)
        {
            if (MathF.Abs(parts[i]) > MathF.Abs(parts[largest]))
                largest = i;
        }

        var sign = parts[largest] < 0 ? -1 : 1;
        var packed = (uint)largest << 30;
        var shift = 20;
        for (var i = 0; i < 4; i++)
        {
            if (i == largest)
                continue;

            var step = (int)MathF.Round(parts[i] * sign / Most * Steps, MidpointRounding.ToEven);
            packed |= (uint)(step & 0x3FF) << shift;
            shift -= 10;
        }

        return packed;
    }

    public static Quaternion Unpack(uint packed)
    {
        var largest = (int)(packed >> 30);
        Span<float> parts = stackalloc float[4];
        var squares = 0f;
        var shift = 20;
        for (var i = 0; i < 4; i++)
        {
            if (i == largest)
                continue;

            // Ten bits with a sign.
            var step = (int)(packed >> shift) << 22 >> 22;
            var value = step * Most / Steps;
            parts[i] = value;
            squares += value * value;
            shift -= 10;
        }

        parts[largest] = MathF.Sqrt(MathF.Max(0, 1 - squares));
        return new Quaternion(parts[0], parts[1], parts[2], parts[3]);
    }
}
