using System.Globalization;
using Borvane.Engine;
using Borvane.Sounds.Synthesis;

namespace Borvane.Sounds.Music;

/// <summary>A song in 4/4 time. Its notes are placed in eighths.</summary>
internal sealed class Song(int samplesPerBeat, int bars)
{
    /// <summary>Seconds for which notes and reverb may ring past the end.</summary>
    private const float Tail = 4;

    private readonly List<Note> notes = [];

    public int Frames => samplesPerBeat * 4 * bars;

    public void Play(Player player, float at, float length, int pitch, int strength = 3) => notes.Add(new(player, at, length, pitch, strength));

    /// <summary>
    /// Adds a melody. Each note is a name with its octave and its length in eighths; "-" is a rest. Example: "F#5:3 E5 -:4"
    /// </summary>
    public void Tune(Player player, int bar, string tune, int transpose = 0, int strength = 3)
    {
        var at = bar * 8f;
        foreach (var word in tune.Split([' ', '|', '\n', '\r'], StringSplitOptions.RemoveEmptyEntries))
        {
            var parts = word.Split(':');
            var length = parts.Length > 1 ? float.Parse(parts[1], CultureInfo.InvariantCulture) : 1;
            if (parts[0] != "-")
                Play(player, at, length * 0.92f, Pitch(parts[0]) + transpose, strength + (at % 8 == 0 ? 1 : 0));

            at += length;
        }
    }

    public static int Pitch(string name) => "C D EF G A B".IndexOf(name[0]) + (name.Contains('#') ? 1 : 0) + 12 * (name[^1] - '0' + 1);

    /// <summary>
    /// Renders the song in stereo, with interleaved samples. It loops: what rings past the end is mixed into the beginning.
    /// </summary>
    public Wave Render(Band band, float loudness)
    {
        var tail = Wave.Samples(Tail);
        var mix = Workbench.Take((Frames + tail) * 2);
        var room = Workbench.Take(Frames + tail);
        var dice = new Dice(5);
        foreach (var note in notes)
            Lay(note, band, dice, mix, room);

        new Reverb(1.3f, 1.1f, 0.45f).Add(room.Span, mix.Span, 0.35f);
        for (var i = 0; i < tail * 2; i++)
            mix[i] += mix[Frames * 2 + i];

        return Level(mix.Cut(Frames * 2), loudness);
    }

    /// <summary>Mixes a note into the song, with slight random changes of time and volume as if people played it.</summary>
    private void Lay(Note note, Band band, Dice dice, Wave mix, Wave room)
    {
        var eighth = samplesPerBeat / 2f;
        var start = Math.Max(0, (int)(note.At * eighth) + (int)(dice.Next() * 260));
        var sound = band.Note(note.Player, note.Pitch, Math.Clamp(note.Strength, 1, 4), (int)(note.Length * eighth * 100 / SoundStage.Rate));
        var (gain, pan, send) = Band.Place(note.Player);
        gain = dice.Around(gain, 0.1f);
        var left = gain * MathF.Sqrt(1 - pan);
        var right = gain * MathF.Sqrt(1 + pan);
        var count = Math.Min(sound.Length, room.Length - start);
        for (var i = 0; i < count; i++)
        {
            mix[2 * (start + i)] += sound[i] * left;
            mix[2 * (start + i) + 1] += sound[i] * right;
            room[start + i] += sound[i] * gain * send;
        }
    }

    private static Wave Level(Wave mix, float loudness)
    {
        // Measured at the loudest moment of the left channel, which is about 5 dB above the loudness of the whole song.
        const float Above = 5;
        var left = Workbench.Take(mix.Length / 2);
        for (var i = 0; i < left.Length; i++)
            left[i] = mix[2 * i];

        // Saturation softens the peaks of the drums. It changes each sample independently, so the song still loops.
        var gain = MathF.Pow(10, (loudness + Above - Measure.Loudness(left.Span)) / 20);
        return mix.Gain(gain * 2.5f).Driven(0.8f).Gain(0.4f).Centred();
    }

    private readonly record struct Note(Player Player, float At, float Length, int Pitch, int Strength);
}
