using Borvane.Engine;

namespace Borvane.Sounds.Synthesis;

/// <summary>
/// The samples of a sound that is being made. A recipe starts with one of the sources here, which create new samples. Every step
/// after it changes the samples in place and returns them. A decay is the time in which a sound falls by 40 dB, about as long as
/// it is heard.
/// </summary>
internal readonly struct Wave(float[] board, int start, int length)
{
    /// <summary>The natural logarithm of 0.01, the amplitude at -40 dB.</summary>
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

    /// <summary>
    /// A sine wave that glides from one frequency to another. It has covered 95% of the way after <paramref name="glide"/>
    /// seconds.
    /// </summary>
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

    /// <summary>The ringing of a struck object: each partial has its own frequency and decay.</summary>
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

    /// <summary>
    /// The pressure wave of a muzzle or an explosion: a hard edge, then a negative phase. The longer it takes, the larger its
    /// source sounds.
    /// </summary>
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

    /// <summary>A damped resonator, which needs only two multiplications a sample instead of a sine.</summary>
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
