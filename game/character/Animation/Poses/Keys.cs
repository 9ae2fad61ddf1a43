namespace Borvane.Animation;

/// <summary>Interpolates smoothly between values at moments of a clip.</summary>
internal static class Keys
{
    public static Vector3 At(float part, params ReadOnlySpan<(float Part, Vector3 Value)> keys)
    {
        if (part <= keys[0].Part)
            return keys[0].Value;

        for (var i = 1; i < keys.Length; i++)
        {
            if (part < keys[i].Part)
                return Vector3.Lerp(keys[i - 1].Value, keys[i].Value, Numbers.Soft((part - keys[i - 1].Part) / (keys[i].Part - keys[i - 1].Part)));
        }

        return keys[^1].Value;
    }

    public static float At(float part, params ReadOnlySpan<(float Part, float Value)> keys)
    {
        Span<(float, Vector3)> wide = stackalloc (float, Vector3)[keys.Length];
        for (var i = 0; i < keys.Length; i++)
            wide[i] = (keys[i].Part, new(keys[i].Value));

        return At(part, wide).X;
    }

    /// <summary>A sine wave that repeats a number of times per clip.</summary>
    public static float Wave(float part, int times = 1, float from = 0) => MathF.Sin((part * times + from) * MathF.Tau);
}
