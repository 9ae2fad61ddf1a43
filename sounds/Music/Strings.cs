using Borvane.Engine;
using Borvane.Sounds.Synthesis;
using static Borvane.Sounds.Synthesis.Wave;

namespace Borvane.Sounds.Music;

/// <summary>Guitar and bass.</summary>
internal static class Strings
{
    /// <summary>
    /// Plucks a string: noise circulates in a loop as long as one period, and gets duller with each round (Karplus-Strong).
    /// </summary>
    /// <param name="where">Where the string is plucked, as a share of its length.</param>
    public static Wave Pluck(Dice dice, float hertz, float decay, float bright, float where)
    {
        var wave = Silence(decay * 1.5f);
        var period = SoundStage.Rate / hertz - 0.5f;
        var whole = (int)(period - 0.2f);
        var swing = Touch(dice, whole + 1, bright, where);

        // An all-pass filter adds a delay of a fraction of a sample, to keep the note in tune.
        var part = period - whole;
        var tune = (1 - part) / (1 + part);
        var keep = MathF.Exp(Fall / (decay * hertz));
        var last = 0f;
        var before = 0f;
        var tuned = 0f;
        var at = 0;
        for (var i = 0; i < wave.Length; i++)
        {
            var dull = keep * 0.5f * (swing[at] + last);
            last = swing[at];
            tuned = tune * (dull - tuned) + before;
            before = dull;
            wave[i] = tuned;
            swing[at] = tuned;
            at = at + 1 == whole ? 0 : at + 1;
        }

        // The instrument's body resonates at two frequencies.
        var body = wave.Copy().BandPass(210, 2).Add(wave.Copy().BandPass(430, 2), 0.7f);
        return wave.Add(body, 0.8f).Struck(0.0006f, 100).Gain(1.6f);
    }

    /// <summary>The string at the moment of the pluck. The position of the finger removes some overtones.</summary>
    private static Wave Touch(Dice dice, int length, float bright, float where)
    {
        var bare = Workbench.Take(length);
        for (var i = 0; i < length; i++)
            bare[i] = dice.Next();

        bare.LowPass(bright);
        var finger = Math.Max(1, (int)(length * where));
        var swing = Workbench.Take(length);
        for (var i = 0; i < length; i++)
            swing[i] = bare[i] - 0.9f * bare[(i + finger) % length];

        return swing.Centred();
    }
}
