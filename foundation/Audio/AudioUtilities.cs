namespace WQZ.Audio;

/// <summary>Converts between decibels and the position of a slider from 0 to 1.</summary>
public static class AudioUtilities
{
    public const float MIN_NORMALIZED_VALUE = 0.0001f;
    public const float DEFAULT_MUTED_VOLUME = -80;
    public const float DEFAULT_MAX_VOLUME = 0;

    /// <summary>Powers of ten from the smallest value to 1.</summary>
    private const float Decades = 4;

    public static float ConvertNormalizedValueToVolume(float normalizedValue, float mutedVolume = DEFAULT_MUTED_VOLUME, float maxVolume = DEFAULT_MAX_VOLUME) =>
        maxVolume + (maxVolume - mutedVolume) * MathF.Log10(Math.Clamp(normalizedValue, MIN_NORMALIZED_VALUE, 1)) / Decades;

    public static float ConvertVolumeToNormalizedValue(float volume, float mutedVolume = DEFAULT_MUTED_VOLUME, float maxVolume = DEFAULT_MAX_VOLUME) =>
        MathF.Pow(10, Decades * (Math.Clamp(volume, mutedVolume, maxVolume) - maxVolume) / (maxVolume - mutedVolume));
}
