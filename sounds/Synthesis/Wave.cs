using Borvane.Engine;

namespace Borvane.Sounds.Synthesis;

/// <summary>
/// A sound in the making: plain samples. A recipe begins with one of the sources here, which make new ones; every step after it
/// changes those that it is given and hands them on. A decay is the time in which a sound falls by 40 dB: about as long as one
/// hears it.
/// </summary>
internal readonly struct Wave(float[] board, int start, int length)
{
    /// <summary>The power of e that is 40 dB down.</summary>
    public const float Fall = -4.605f;

    public Span<float> Span => board.AsSpan(start, length);

    public int Length => length;

    public ref float this[int place] => ref board[start + place];

    public static int Samples(float seconds) => (int)MathF.Round(seconds * SoundStage.Rate);

    public static Wave Silence(float seconds) => Workbench.Take(Samples(seconds));

    public static Wave Noise(Dice dice, float seconds)
    {
        var wave = Silence(seconds);
        for (var i = 0; i < wave.Length; i++)
            wave[i] = dice.Next();

        return wave;
    }

    /// <summary>A sine that glides from one pitch to another; most of the way is done after some seconds.</summary>
    public static Wave Glide(float seconds, float from, float to, float glide)
    {
        var wave = Silence(seconds);
        var fall = MathF.Exp(-3 / (glide * SoundStage.Rate));
        var rest = 1f;
        var phase = 0f;
        for (var i = 0; i < wave.Length; i++)
        {
            wave[i] = MathF.Sin(phase * MathF.Tau);
            phase += (to + (from - to) * rest) / SoundStage.Rate;
            phase -= MathF.Floor(phase);
            rest *= fall;
        }

        return wave;
    }

    /// <summary>What a struck thing does: each part rings at its own pitch and dies in its own time.</summary>
    public static Wave Ring(float seconds, params ReadOnlySpan<(float Hertz, float Decay, float Gain)> parts)
    {
        var wave = Silence(seconds);
        foreach (var (hertz, decay, gain) in parts)
        {
            if (hertz < SoundStage.Rate * 0.45f)
                Ring(wave, hertz, decay, gain);
        }

        return wave;
    }

    /// <summary>The push of air before a muzzle or a bomb: one hard edge, then a hollow. The longer it takes, the bigger the thing.</summary>
    public static Wave Blast(float seconds)
    {
        var wave = Silence(seconds * 8);
        for (var i = 0; i < wave.Length; i++)
        {
            var at = i / (seconds * SoundStage.Rate);
            wave[i] = (1 - at) * MathF.Exp(-at);
        }

        return wave;
    }

    /// <summary>A damped resonator: two products a sample in place of a sine.</summary>
    private static void Ring(Wave wave, float hertz, float decay, float gain)
    {
        var fall = MathF.Exp(Fall / (decay * SoundStage.Rate));
        var a = 2 * fall * MathF.Cos(MathF.Tau * hertz / SoundStage.Rate);
        var b = -fall * fall;
        var last = 0f;
        var before = -gain * MathF.Sin(MathF.Tau * hertz / SoundStage.Rate) / fall;
        var length = Math.Min(wave.Length, Samples(decay * 1.6f));
        for (var i = 0; i < length; i++)
        {
            (last, before) = (a * last + b * before, last);
            wave[i] += last;
        }
    }
}
