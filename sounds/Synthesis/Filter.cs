using Borvane.Engine;

namespace Borvane.Sounds.Synthesis;

/// <summary>
/// A state variable filter: 12 dB an octave, with low-pass, band-pass and high-pass outputs. Its frequency can be swept without
/// clicks.
/// </summary>
internal struct Filter
{
    private float first;
    private float second;
    private float a1;
    private float a2;
    private float a3;
    private float damping;

    /// <param name="sharpness">The resonance (Q). 0.7 is flat; above it the cutoff frequency is boosted.</param>
    public void Set(float hertz, float sharpness)
    {
        var g = MathF.Tan(MathF.PI * Math.Clamp(hertz, 5, SoundStage.Rate * 0.45f) / SoundStage.Rate);
        damping = 1 / sharpness;
        a1 = 1 / (1 + g * (g + damping));
        a2 = g * a1;
        a3 = g * a2;
    }

    public (float Low, float Band, float High) Next(float input)
    {
        var rest = input - second;
        var band = a1 * first + a2 * rest;
        var low = second + a2 * first + a3 * rest;
        first = 2 * band - first;
        second = 2 * low - second;
        return (low, band, input - damping * band - low);
    }
}

/// <summary>The filters that recipes use.</summary>
internal static class Filters
{
    /// <summary>Samples between two updates of a moving cutoff frequency.</summary>
    private const int Stride = 16;

    public static Wave LowPass(this Wave wave, float hertz, float sharpness = 0.7f) => LowPass(wave, hertz, hertz, 1, sharpness);

    /// <summary>
    /// A low-pass filter whose cutoff moves from one frequency to another, such as for an explosion that gets duller.
    /// </summary>
    public static Wave LowPass(this Wave wave, float from, float to, float glide, float sharpness = 0.7f)
    {
        var filter = new Filter();
        for (var i = 0; i < wave.Length; i++)
        {
            if (i % Stride == 0)
                filter.Set(Corner(from, to, glide, i), sharpness);

            wave[i] = filter.Next(wave[i]).Low;
        }

        return wave;
    }

    public static Wave HighPass(this Wave wave, float hertz, float sharpness = 0.7f)
    {
        var filter = new Filter();
        filter.Set(hertz, sharpness);
        for (var i = 0; i < wave.Length; i++)
            wave[i] = filter.Next(wave[i]).High;

        return wave;
    }

    public static Wave BandPass(this Wave wave, float hertz, float sharpness = 1) => BandPass(wave, hertz, hertz, 1, sharpness);

    public static Wave BandPass(this Wave wave, float from, float to, float glide, float sharpness = 1)
    {
        var filter = new Filter();
        for (var i = 0; i < wave.Length; i++)
        {
            if (i % Stride == 0)
                filter.Set(Corner(from, to, glide, i), sharpness);

            wave[i] = filter.Next(wave[i]).Band / sharpness;
        }

        return wave;
    }

    private static float Corner(float from, float to, float glide, int sample) =>
        from == to ? to : to * MathF.Pow(from / to, MathF.Exp(-3f * sample / (glide * SoundStage.Rate)));
}
