using Borvane.Engine;
using Borvane.Sounds.Synthesis;
using static Borvane.Sounds.Materials;
using static Borvane.Sounds.Synthesis.Wave;

namespace Borvane.Sounds;

/// <summary>Announcements of a match: found, started, ring closing, won or lost.</summary>
internal static class Announcements
{
    /// <summary>A call on three wooden horns.</summary>
    public static Wave MatchFound(Dice dice)
    {
        var call = Silence(2.2f);
        foreach (var (at, note) in (ReadOnlySpan<(float, float)>)[(0, D4), (0.13f, A4), (0.26f, D5), (0.26f, FSharp4), (0.26f, A4)])
            call.Add(Marimba(dice, note, 1), 0.6f, at).Add(Horn(note, at < 0.2f ? 0.15f : 1.1f), 0.3f, at);

        return call.Add(Thud(dice, 73, 0.4f), 0.9f, 0.26f).Add(Bell(dice, D6, 1.3f), 0.2f, 0.26f).Finished(-14, fade: 0.1f);
    }

    /// <summary>The countdown to the start. All numbers sound the same.</summary>
    public static Wave Count(Dice dice) => Silence(0.6f)
        .Add(Marimba(dice, D5, 0.45f))
        .Add(Wood(dice, D6, 0.05f), 0.5f)
        .Finished(-18);

    /// <summary>The chord at the end of the countdown.</summary>
    public static Wave Go(Dice dice)
    {
        var go = Silence(1.4f).Add(Thud(dice, 73, 0.3f), 0.8f);
        foreach (var note in (ReadOnlySpan<float>)[D4, A4, D5, FSharp5, A5])
            go.Add(Marimba(dice, note, 0.9f), 0.45f).Add(Bell(dice, note * 2, 0.8f), 0.1f);

        return go.Finished(-15);
    }

    /// <summary>The church bell tolls twice: the ring is closing.</summary>
    public static Wave RingWarning(Dice dice)
    {
        var toll = Ring(3,
                (D4 / 2, 3, 0.4f), (D4, 2.2f, 0.5f), (D4 * 1.19f, 1.8f, 0.3f), (D4 * 1.5f, 1.2f, 0.16f), (D4 * 2.004f, 1.6f, 0.4f),
                (D4 * 2.52f, 0.8f, 0.16f), (D4 * 3.01f, 0.7f, 0.16f), (D4 * 4.1f, 0.45f, 0.12f), (D4 * 5.4f, 0.25f, 0.08f))
            .Struck(0.002f, 20)
            .Add(Noise(dice, 0.03f).BandPass(1500).Struck(0, 0.02f), 0.4f);
        return Silence(3.6f).Add(toll).Add(toll, 0.8f, 0.62f).Finished(-16, fade: 0.3f);
    }

    public static Wave Victory(Dice dice)
    {
        var song = Silence(4.2f);
        foreach (var (at, length, note) in (ReadOnlySpan<(float, float, float)>)
        [
            (0, 0.14f, A4), (0.15f, 0.14f, A4), (0.3f, 0.14f, A4), (0.45f, 0.42f, D5), (0.9f, 0.28f, B4), (1.2f, 0.28f, D5),
            (1.5f, 1.8f, FSharp5), (1.5f, 1.8f, D5), (1.5f, 1.8f, A4),
        ])
            song.Add(Horn(note, length), 0.35f, at).Add(Marimba(dice, note, 0.6f), 0.4f, at).Add(Marimba(dice, note * 2, 0.4f), 0.15f, at);

        foreach (var at in (ReadOnlySpan<float>)[0, 0.45f, 0.9f, 1.5f])
            song.Add(Thud(dice, 73, 0.35f), 0.7f, at);

        song.Add(Scatter(dice, 1.4f, 26, d => Bell(d, d.Next() > 0 ? D7 : A6, 0.3f)), 0.08f, 1.5f);
        return song.Finished(-13, fade: 0.4f);
    }

    public static Wave Defeat(Dice dice)
    {
        var song = Silence(3);
        foreach (var (at, note) in (ReadOnlySpan<(float, float)>)[(0, FSharp4), (0.28f, E4), (0.56f, D4), (0.98f, B3), (0.98f, FSharp3), (0.98f, D3)])
            song.Add(Marimba(dice, note, 1.3f), 0.6f, at).Add(Horn(note, 0.5f).LowPass(900), 0.18f, at);

        return song.Finished(-17, fade: 0.4f);
    }

    /// <summary>Two wooden horns, not quite in time: a loud attack, then a quieter sustained tone.</summary>
    private static Wave Horn(float hertz, float seconds) => Silence(seconds + 0.2f)
        .Add(Blow(new Dice(1 + (uint)hertz), hertz * 0.9985f, seconds))
        .Add(Blow(new Dice(2 + (uint)hertz), hertz * 1.002f, seconds), 1, 0.011f)
        .LowPass(MathF.Min(hertz * 6, 5500), MathF.Min(hertz * 3, 3000), 0.25f, 0.8f)
        .Gain(0.6f);

    private static Wave Blow(Dice dice, float hertz, float seconds)
    {
        var wave = Silence(seconds + 0.2f);
        var phase = 0f;
        for (var i = 0; i < wave.Length; i++)
        {
            var time = (float)i / SoundStage.Rate;
            var start = 1 - 0.025f * MathF.Exp(-time / 0.02f);
            var tremble = 0.005f * MathF.Min(1, time) * MathF.Sin(time * 33);
            phase += hertz * (start + tremble) / SoundStage.Rate;
            phase -= MathF.Floor(phase);

            var up = 1 - MathF.Exp(-time / 0.012f);
            var down = time < seconds ? 1 : MathF.Exp(-(time - seconds) / 0.035f);
            var burst = 0.55f + 0.45f * MathF.Exp(-time / 0.25f);
            wave[i] = (2 * phase - 1 + 0.08f * dice.Next()) * up * down * burst;
        }

        return wave;
    }
}
