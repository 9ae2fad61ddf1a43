using Borvane.Engine;

namespace Borvane.Sounds.Synthesis;

/// <summary>Measures sounds in decibels.</summary>
public static class Measure
{
    /// <summary>
    /// Returns the loudness of the loudest tenth of a second, weighted as in ITU-R BS.1770, so that short sounds are measured as
    /// they are heard. A 1 kHz sine wave at full scale gives -3.
    /// </summary>
    public static float Loudness(ReadOnlySpan<float> wave)
    {
        Span<double> s = stackalloc double[4];
        s.Clear();
        var energies = new double[SoundStage.Rate / 10];
        var energy = 0.0;
        var loudest = 0.0;
        for (var i = 0; i < wave.Length; i++)
        {
            // The two filters of BS.1770 at 48 kHz: the effect of the head, and the ear's lower sensitivity to low frequencies.
            var a = wave[i] + 1.69065929318241 * s[0] - 0.73248077421585 * s[1];
            var b = 1.53512485958697 * a - 2.69169618940638 * s[0] + 1.19839281085285 * s[1];
            s[1] = s[0];
            s[0] = a;
            var c = b + 1.99004745483398 * s[2] - 0.99007225036621 * s[3];
            var d = c - 2 * s[2] + s[3];
            s[3] = s[2];
            s[2] = c;

            var place = i % energies.Length;
            energy += d * d - energies[place];
            energies[place] = d * d;
            loudest = Math.Max(loudest, energy);
        }

        return (float)(-0.691 + 10 * Math.Log10(loudest / energies.Length + 1e-12));
    }

    public static float Peak(ReadOnlySpan<float> wave)
    {
        var peak = 0f;
        foreach (var sample in wave)
            peak = MathF.Max(peak, MathF.Abs(sample));

        return 20 * MathF.Log10(peak + 1e-9f);
    }
}
