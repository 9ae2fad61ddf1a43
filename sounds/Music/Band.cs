using Borvane.Engine;
using Borvane.Sounds.Synthesis;
using static Borvane.Sounds.Synthesis.Wave;

namespace Borvane.Sounds.Music;

internal enum Player
{
    Guitar,
    Bass,
    Marimba,
    Whistle,
    Accordion,
    Bells,
    Drum,
    Slap,
    Shaker,
    Block,
}

/// <summary>
/// The village band. Each note is synthesized once for each pitch and strength, and then only mixed into the song.
/// </summary>
internal sealed class Band
{
    private readonly Dictionary<(Player Player, int Pitch, int Strength, int Length), Wave> notes = [];

    /// <summary>Returns the volume, the pan from -1 (left) to 1 (right), and the share that is sent to the reverb.</summary>
    public static (float Gain, float Pan, float Room) Place(Player player) => player switch
    {
        Player.Guitar => (0.20f, -0.35f, 0.12f),
        Player.Bass => (0.62f, 0, 0.02f),
        Player.Marimba => (0.48f, 0.25f, 0.2f),
        Player.Whistle => (0.15f, 0.08f, 0.3f),
        Player.Accordion => (0.17f, -0.15f, 0.25f),
        Player.Bells => (0.25f, 0.4f, 0.35f),
        Player.Drum => (1.2f, 0, 0.05f),
        Player.Slap => (0.75f, -0.08f, 0.12f),
        Player.Shaker => (0.2f, 0.5f, 0.08f),
        _ => (0.26f, -0.5f, 0.25f),
    };

    /// <param name="pitch">A MIDI note number: 69 is A4.</param>
    /// <param name="strength">From 1 (soft) to 4 (loud).</param>
    /// <param name="length">In hundredths of a second. Matters only for whistle and accordion, which sustain their notes.</param>
    public Wave Note(Player player, int pitch, int strength, int length)
    {
        var lasts = player is Player.Whistle or Player.Accordion ? length : 0;
        var name = (player, pitch, strength, lasts);
        if (!notes.TryGetValue(name, out var note))
        {
            var hertz = 440 * MathF.Pow(2, (pitch - 69) / 12f);
            notes[name] = note = Workbench.Keep(() => Make(player, hertz, strength / 4f, lasts / 100f, new Dice((uint)(pitch * 8 + strength))));
        }

        return note;
    }

    private static Wave Make(Player player, float hertz, float strength, float length, Dice dice) => player switch
    {
        Player.Guitar => Strings.Pluck(dice, hertz, 1.7f, 1000 + 3000 * strength, 0.13f).Gain(strength),
        Player.Bass => Strings.Pluck(dice, hertz, 1.5f, 400 + 500 * strength, 0.3f).LowPass(160 + 120 * strength).Gain(3 * strength),
        Player.Marimba => Materials.Marimba(dice, hertz, 1.1f).LowPass(1500 + 6000 * strength).Gain(strength),
        Player.Whistle => Blow(dice, hertz, length, strength),
        Player.Accordion => Press(dice, hertz, length, strength),
        Player.Bells => Materials.Bell(dice, hertz, 1.6f).Gain(strength),
        Player.Drum => Materials.Thud(dice, 62, 0.22f).Gain(strength),
        Player.Slap => Noise(dice, 0.16f).BandPass(1900, 0.7f).Struck(0.0005f, 0.11f).Add(Materials.Wood(dice, 230, 0.08f), 0.5f).Gain(strength),
        Player.Shaker => Noise(dice, 0.09f).HighPass(5200).Struck(0.014f, 0.05f).Gain(strength),
        _ => Materials.Wood(dice, hertz, 0.1f).Gain(strength),
    };

    /// <summary>A wooden whistle: nearly a sine wave, with breath noise and a delayed vibrato.</summary>
    private static Wave Blow(Dice dice, float hertz, float seconds, float strength)
    {
        const float End = 0.09f;
        var wave = Silence(seconds + End);
        var air = Noise(dice, seconds + End).BandPass(hertz * 1.5f, 1.2f);
        var phase = 0f;
        for (var i = 0; i < wave.Length; i++)
        {
            var time = (float)i / SoundStage.Rate;
            var up = 1 - MathF.Exp(-time / 0.014f);
            var tremble = Math.Clamp((time - 0.18f) * 4, 0, 1) * MathF.Sin(time * MathF.Tau * 5.3f);
            phase += hertz * (1 + 0.005f * tremble - 0.03f * (1 - up)) / SoundStage.Rate;
            phase -= MathF.Floor(phase);

            var turn = phase * MathF.Tau;
            var tone = MathF.Sin(turn) + 0.22f * MathF.Sin(2 * turn) + 0.10f * strength * MathF.Sin(3 * turn);
            var breath = air[i] * (0.18f + 0.9f * MathF.Exp(-time / 0.02f));
            wave[i] = (tone * (1 + 0.12f * tremble) + breath) * up * Down(time, seconds, End) * (0.5f + strength * 0.5f);
        }

        return wave;
    }

    /// <summary>An accordion: two slightly detuned reeds, and a bellows that swells.</summary>
    private static Wave Press(Dice dice, float hertz, float seconds, float strength)
    {
        const float End = 0.14f;
        var wave = Silence(seconds + End);
        foreach (var apart in (ReadOnlySpan<float>)[0.9975f, 1.0025f])
        {
            var phase = dice.Between(0, 1);
            for (var i = 0; i < wave.Length; i++)
            {
                phase += hertz * apart / SoundStage.Rate;
                phase -= MathF.Floor(phase);

                // A narrow pulse with soft edges, like the air that a reed lets through.
                wave[i] += MathF.Exp(-40 * (phase - 0.5f) * (phase - 0.5f)) - 0.28f;
            }
        }

        for (var i = 0; i < wave.Length; i++)
        {
            var time = (float)i / SoundStage.Rate;
            var up = MathF.Min(1, time / 0.045f);
            var swell = 0.75f + 0.25f * MathF.Sin(MathF.PI * MathF.Min(1, time / seconds));
            wave[i] *= up * Down(time, seconds, End) * swell * (0.4f + 0.6f * strength);
        }

        return wave.LowPass(2600).HighPass(180);
    }

    private static float Down(float time, float seconds, float end) => time < seconds ? 1 : MathF.Pow(1 - (time - seconds) / end, 2);
}
