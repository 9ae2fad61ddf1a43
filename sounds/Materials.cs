using Borvane.Sounds.Synthesis;
using static Borvane.Sounds.Synthesis.Wave;

namespace Borvane.Sounds;

/// <summary>The sounds of the village's materials, from which the recipes are made.</summary>
internal static class Materials
{
    // The notes of all tuned sounds: D major pentatonic, so that they fit the music.
    public const float D3 = 146.8f;
    public const float E3 = 164.8f;
    public const float FSharp3 = 185;
    public const float A3 = 220;
    public const float B3 = 246.9f;
    public const float D4 = 293.7f;
    public const float E4 = 329.6f;
    public const float FSharp4 = 370;
    public const float A4 = 440;
    public const float B4 = 493.9f;
    public const float D5 = 587.3f;
    public const float E5 = 659.3f;
    public const float FSharp5 = 740;
    public const float A5 = 880;
    public const float B5 = 987.8f;
    public const float D6 = 1174.7f;
    public const float FSharp6 = 1480;
    public const float A6 = 1760;
    public const float D7 = 2349.3f;

    /// <summary>A wood block or a plank: one clear pitch with a short decay.</summary>
    public static Wave Wood(Dice dice, float hertz, float decay = 0.09f) =>
        Ring(decay * 1.6f,
            (dice.Around(hertz, 0.01f), decay, 0.7f),
            (dice.Around(hertz * 1.62f, 0.02f), decay * 0.6f, 0.35f),
            (dice.Around(hertz * 2.71f, 0.02f), decay * 0.4f, 0.25f),
            (dice.Around(hertz * 4.35f, 0.03f), decay * 0.2f, 0.2f))
        .Add(Tick(dice, 0.003f), 0.25f);

    /// <summary>Tin cups, buckles, latches: many inharmonic pitches.</summary>
    public static Wave Tin(Dice dice, float hertz, float decay = 0.2f) =>
        Ring(decay * 1.6f,
            (dice.Around(hertz, 0.02f), decay, 0.4f),
            (dice.Around(hertz * 1.51f, 0.02f), decay * 0.8f, 0.4f),
            (dice.Around(hertz * 2.13f, 0.03f), decay * 0.6f, 0.3f),
            (dice.Around(hertz * 2.84f, 0.03f), decay * 0.5f, 0.3f),
            (dice.Around(hertz * 3.97f, 0.03f), decay * 0.35f, 0.2f),
            (dice.Around(hertz * 5.33f, 0.03f), decay * 0.2f, 0.15f))
        .Add(Tick(dice, 0.002f), 0.3f);

    /// <summary>Parts of a mechanism that touch: more scraping than ringing.</summary>
    public static Wave Latch(Dice dice, float hertz, float length = 0.05f) => Silence(length * 2.5f)
        .Add(Noise(dice, length * 1.5f).BandPass(dice.Around(hertz * 1.8f, 0.1f), 0.7f).Struck(0.0008f, length), 1.3f)
        .Add(Tin(dice, hertz, length * 1.2f), 0.5f)
        .Add(Thud(dice, hertz * 0.2f, length), 0.6f);

    /// <summary>A bar of rosewood above a tube, struck with felt.</summary>
    public static Wave Marimba(Dice dice, float hertz, float decay = 0.9f) =>
        Ring(decay * 1.6f,
            (hertz, decay * MathF.Pow(440 / hertz, 0.4f), 0.8f),
            (hertz * 3.93f, decay * 0.18f, 0.16f),
            (hertz * 9.4f, decay * 0.05f, 0.07f))
        .Struck(0.001f, 10)
        .Add(Noise(dice, 0.02f).BandPass(MathF.Min(hertz * 4, 3000), 0.8f).Struck(0.0005f, 0.015f), 0.12f);

    /// <summary>A small bell with a soft strike.</summary>
    public static Wave Bell(Dice dice, float hertz, float decay = 1.2f) =>
        Ring(decay * 1.6f,
            (hertz, decay, 0.5f),
            (hertz * 2.003f, decay * 0.7f, 0.3f),
            (hertz * 2.99f, decay * 0.45f, 0.16f),
            (hertz * 4.17f, decay * 0.3f, 0.12f),
            (hertz * 5.43f, decay * 0.18f, 0.08f))
        .Struck(0.0008f, 10)
        .Add(Tick(dice, 0.002f), 0.06f);

    /// <summary>The attack of a knock.</summary>
    public static Wave Tick(Dice dice, float seconds) => Noise(dice, seconds * 2).HighPass(1800).Struck(0, seconds);

    /// <summary>
    /// Something soft that falls: leather, a sack, a body of felt. Mostly noise, as it would sound like a drum otherwise.
    /// </summary>
    public static Wave Thud(Dice dice, float hertz, float decay = 0.12f)
    {
        var blow = Noise(dice, decay * 1.5f).Struck(0.001f, decay * 0.7f);
        return (blow.Copy()).LowPass(dice.Around(hertz * 5), hertz * 2, decay * 0.4f, 1.2f).Gain(0.8f)
            .Add(blow.BandPass(dice.Around(hertz * 1.5f), 3), 3)
            .Add(Glide(decay, hertz * 2.2f, hertz, 0.02f).Struck(0.001f, decay * 0.6f), 0.45f);
    }

    /// <summary>Air that something cuts through: filtered noise that rises in pitch and falls again.</summary>
    public static Wave Whoosh(Dice dice, float seconds, float low, float high, float peak = 0.4f, float sharpness = 1.6f)
    {
        var air = Noise(dice, seconds);
        var filter = new Filter();
        for (var i = 0; i < air.Length; i++)
        {
            var at = (float)i / air.Length;
            var height = MathF.Sin(MathF.PI / 2 * (at < peak ? at / peak : (1 - at) / (1 - peak)));
            if (i % 16 == 0)
                filter.Set(low * MathF.Pow(high / low, height), sharpness);

            air[i] = filter.Next(air[i]).Band / sharpness;
        }

        return air.Swelled(peak);
    }

    /// <summary>
    /// Many small sounds at random times: leaves, gravel, drops, splinters. A <paramref name="density"/> above 1 moves them
    /// towards the start, one below 1 towards the end.
    /// </summary>
    public static Wave Scatter(Dice dice, float seconds, int count, Func<Dice, Wave> grain, float density = 1)
    {
        var wave = Silence(seconds);
        for (var i = 0; i < count; i++)
        {
            var at = MathF.Pow(dice.Between(0, 1), density);
            Workbench.Use(() => wave.Add(grain(dice), dice.Between(0.2f, 1) * (1 - at * 0.6f), at * seconds * 0.9f));
        }

        return wave;
    }
}
