using Borvane.Engine;

namespace Borvane.Sounds.Synthesis;

/// <summary>The processing steps of recipes.</summary>
internal static class Steps
{
    /// <summary>The highest peak in decibels. Sounds that would exceed it get quieter.</summary>
    private const float HighestPeak = -1.4f;

    public static Wave Copy(this Wave wave)
    {
        var copy = Workbench.Take(wave.Length);
        wave.Span.CopyTo(copy.Span);
        return copy;
    }

    /// <summary>Returns a copy of the first <paramref name="length"/> samples.</summary>
    public static Wave Cut(this Wave wave, int length)
    {
        var cut = Workbench.Take(Math.Min(length, wave.Length));
        wave.Span[..cut.Length].CopyTo(cut.Span);
        return cut;
    }

    /// <summary>Fades in within <paramref name="attack"/> seconds and falls by 40 dB within <paramref name="decay"/>.</summary>
    public static Wave Struck(this Wave wave, float attack, float decay)
    {
        var fall = MathF.Exp(Wave.Fall / (decay * SoundStage.Rate));
        var rise = Wave.Samples(attack);
        var level = 1f;
        for (var i = 0; i < wave.Length; i++)
        {
            wave[i] *= level;
            if (i < rise)
                wave[i] *= 0.5f - 0.5f * MathF.Cos(MathF.PI * i / rise);
            else
                level *= fall;
        }

        return wave;
    }

    /// <summary>Fades in up to <paramref name="peak"/>, a share of the length, and out again.</summary>
    public static Wave Swelled(this Wave wave, float peak = 0.5f, float power = 2)
    {
        for (var i = 0; i < wave.Length; i++)
        {
            var at = (float)i / wave.Length;
            var height = at < peak ? at / peak : (1 - at) / (1 - peak);
            wave[i] *= MathF.Pow(MathF.Sin(height * MathF.PI / 2), power);
        }

        return wave;
    }

    public static Wave Gain(this Wave wave, float gain)
    {
        for (var i = 0; i < wave.Length; i++)
            wave[i] *= gain;

        return wave;
    }

    /// <summary>Removes the DC offset, which would click at the start and the end.</summary>
    public static Wave Centred(this Wave wave)
    {
        var sum = 0.0;
        foreach (var sample in wave.Span)
            sum += sample;

        var middle = (float)(sum / wave.Length);
        foreach (ref var sample in wave.Span)
            sample -= middle;

        return wave;
    }

    /// <summary>Soft clipping: a small amount adds warmth, a large one distorts.</summary>
    public static Wave Driven(this Wave wave, float amount)
    {
        var scale = 1 / MathF.Tanh(amount);
        for (var i = 0; i < wave.Length; i++)
            wave[i] = MathF.Tanh(wave[i] * amount) * scale;

        return wave;
    }

    /// <summary>Mixes a sound into this one, at a time in seconds. What reaches past the end is cut.</summary>
    public static Wave Add(this Wave wave, Wave layer, float gain = 1, float at = 0)
    {
        var start = Wave.Samples(at);
        var length = Math.Min(layer.Length, wave.Length - start);
        for (var i = 0; i < length; i++)
            wave[start + i] += layer[i] * gain;

        return wave;
    }

    /// <summary>
    /// Adds early reflections, as from walls and ground near by: a few duller copies within a few hundredths of a second.
    /// </summary>
    public static Wave Reflected(this Wave wave, Dice dice, int copies = 6, float within = 0.045f)
    {
        const float Loudest = 0.385f;
        var dull = wave.Copy().LowPass(3200);
        for (var i = 0; i < copies; i++)
        {
            var at = (i + dice.Between(0.2f, 1)) / copies;
            wave.Add(dull, Loudest * (1 - 0.9f * at) * MathF.Sign(dice.Next()), 0.0015f + within * at * at);
        }

        return wave;
    }

    /// <summary>
    /// Crossfades the end into the beginning, so that the sound loops without a seam. It gets shorter by <paramref name="fold"/>
    /// seconds.
    /// </summary>
    public static Wave Looped(this Wave wave, float fold)
    {
        var count = Wave.Samples(fold);
        var length = wave.Length - count;
        for (var i = 0; i < count; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.PI / 2 * i / count);
            wave[i] = wave[i] * sin + wave[length + i] * cos;
        }

        return wave.Cut(length);
    }

    /// <summary>Sets the loudness of a loop, whose ends must stay as they are.</summary>
    public static Wave Level(this Wave wave, float loudness) => wave.Gain(MathF.Pow(10, (loudness - Measure.Loudness(wave.Span)) / 20));

    /// <summary>Ends a recipe: removes inaudible rumble, fades out the end, and sets the loudness.</summary>
    public static Wave Finished(this Wave wave, float loudness, float fade = 0.02f)
    {
        const float Silent = 0.0002f;
        wave.HighPass(35);
        var end = wave.Length;
        while (end > 1 && MathF.Abs(wave[end - 1]) < Silent)
            end--;

        wave = wave.Cut(end + 32);
        var tail = Math.Min(Wave.Samples(fade), wave.Length / 2);
        for (var i = 0; i < tail; i++)
            wave[wave.Length - 1 - i] *= 0.5f - 0.5f * MathF.Cos(MathF.PI * i / tail);

        var tooHigh = Measure.Peak(wave.Level(loudness).Span) - HighestPeak;
        return tooHigh > 0 ? wave.Gain(MathF.Pow(10, -tooHigh / 20)) : wave;
    }
}
