using Borvane.Engine;
using Borvane.Sounds.Synthesis;
using static Borvane.Sounds.Materials;
using static Borvane.Sounds.Synthesis.Wave;

namespace Borvane.Sounds;

/// <summary>The loops of the surroundings, and the sounds with which some of them begin and end.</summary>
internal static class Village
{
    /// <summary>Gusts of wind in the trees, and birds that answer each other.</summary>
    public static Wave Air(Dice dice)
    {
        const float Seconds = 24;
        const float Fold = 2;
        var wind = Noise(dice, Seconds + Fold).BandPass(420, 0.5f).Add(Noise(dice, Seconds + Fold).BandPass(3400, 0.6f), 0.25f);
        var first = dice.Between(0, 6);
        var second = dice.Between(0, 6);
        for (var i = 0; i < wind.Length; i++)
        {
            var time = (float)i / SoundStage.Rate;
            wind[i] *= 0.55f + 0.25f * MathF.Sin(time * 0.52f + first) + 0.2f * MathF.Sin(time * 1.31f + second);
        }

        var birds = Silence(Seconds + Fold);
        for (var song = 0; song < 7; song++)
            Sing(dice, birds, dice.Between(0.3f, Seconds - 2));

        return wind.Add(birds, 0.55f).Looped(Fold).Level(-38);
    }

    /// <summary>The fountain on the market: drops whose pitch rises, over soft noise.</summary>
    public static Wave Fountain(Dice dice) => Noise(dice, 7).BandPass(1900, 0.5f).Gain(0.25f)
        .Add(Scatter(dice, 7.5f, 900, Drop), 0.4f)
        .HighPass(60).Looped(1).Level(-30);

    /// <summary>
    /// The toy helicopter: twelve blades a second over a small engine. Its length is a whole number of turns, so that it loops.
    /// </summary>
    public static Wave Aircraft(Dice dice) => Fly(dice, 2, _ => 1).Looped(0.25f).Level(-22);

    /// <summary>The helicopter approaches, getting faster and louder.</summary>
    public static Wave AircraftIn(Dice dice) => Fly(dice, 3, at => at).Finished(-22, fade: 0.1f);

    /// <summary>The helicopter flies off, getting slower and quieter.</summary>
    public static Wave AircraftOut(Dice dice) => Fly(dice, 2.5f, at => 1 - at).Finished(-22, fade: 0.2f);

    /// <summary>The storm outside the ring: a deep pressure, and sparks.</summary>
    public static Wave Storm(Dice dice) => Noise(dice, 5).LowPass(190, 1.5f).Gain(2)
        .Add(Noise(dice, 5).BandPass(900, 2), 0.35f)
        .Add(Scatter(dice, 5.4f, 60, d => Noise(d, 0.012f).HighPass(d.Between(2000, 5000)).Struck(0, 0.008f)), 0.5f)
        .HighPass(35).Looped(1).Level(-26);

    private static void Sing(Dice dice, Wave birds, float at)
    {
        var pitch = dice.Between(2600, 4600);
        var calls = (int)dice.Between(2, 7);
        var every = dice.Between(0.11f, 0.2f);
        var loudness = dice.Between(0.12f, 0.5f);
        for (var call = 0; call < calls; call++)
            birds.Add(Chirp(dice, pitch * (call % 2 == 0 ? 1 : 1.12f)), loudness, at + call * dice.Around(every, 0.1f));
    }

    private static Wave Chirp(Dice dice, float hertz) => Glide(0.09f, hertz * dice.Between(1.1f, 1.35f), hertz, 0.05f)
        .Add(Glide(0.05f, hertz, hertz * 1.3f, 0.04f).Swelled(), 0.6f, 0.035f)
        .Swelled(0.35f);

    private static Wave Drop(Dice dice)
    {
        var pitch = dice.Between(500, 2600);
        return Glide(0.04f, pitch, pitch * 1.25f, 0.04f).Struck(0.001f, 12 / pitch + 0.008f);
    }

    /// <param name="power">Returns speed and volume, from 0 to 1, at a share of the duration.</param>
    private static Wave Fly(Dice dice, float seconds, Func<float, float> power)
    {
        const float Blades = 12;
        const float Engine = 84;
        var air = Noise(dice, seconds).BandPass(520, 0.6f);
        var hiss = Noise(dice, seconds).BandPass(2600, 0.7f);
        var time = 0.0;
        for (var i = 0; i < air.Length; i++)
        {
            var now = power((float)i / air.Length);
            time += (0.8 + 0.2 * now) / SoundStage.Rate;
            var blade = MathF.Pow(0.5f + 0.5f * MathF.Cos((float)(Math.Tau * (Blades * time % 1))), 6);
            var turn = (float)(Math.Tau * (Engine * time % 1));
            var engine = 0f;
            for (var part = 1; part <= 9; part++)
                engine += MathF.Sin(part * turn + part * part) / part * (part % 3 == 0 ? 1.6f : 1);

            air[i] = now * (air[i] * (0.25f + 2.4f * blade) + hiss[i] * 0.3f * blade + engine * (0.09f + 0.05f * blade));
        }

        return air;
    }
}
