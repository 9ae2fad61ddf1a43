namespace Borvane.Sounds.Music;

/// <summary>Guitar, bass and drums that accompany a melody.</summary>
internal static class Accompaniment
{
    private const int BassDrum = 36;
    private const int Snare = 38;
    private const int Shaken = 60;

    /// <summary>Plays a chord for each bar: "Em A" is one for each half of it, "A/C#" has another bass note.</summary>
    /// <param name="drums">From 0, hardly any, to 2.</param>
    public static void Play(Song song, int firstBar, string[] chords, bool strum, int drums)
    {
        for (var bar = 0; bar < chords.Length; bar++)
        {
            var at = (firstBar + bar) * 8f;
            var halves = chords[bar].Split(' ');
            var isFull = drums > 0 || bar >= 4;
            PlayHalf(song, at, halves[0], isSecond: false, strum, isFull);
            PlayHalf(song, at + 4, halves[^1], isSecond: true, strum, isFull);
            if (drums > 0)
                Beat(song, at, drums, fill: bar % 4 == 3);
            else if (isFull)
                Shake(song, at, every: 2, strength: bar - 4);
        }
    }

    /// <summary>Plays half a bar: the bass on the root or fifth, the guitar strummed or picked.</summary>
    public static void PlayHalf(Song song, float at, string chord, bool isSecond, bool strum, bool bass)
    {
        if (bass)
            PlayBass(song, at, chord, isSecond, strum);

        var notes = NotesOf(chord);
        if (strum)
        {
            Stroke(song, at + 2, notes, strength: 3);
            if (isSecond)
                Stroke(song, at + 3, [.. notes.Reverse().Take(3)], strength: 1);

            return;
        }

        int[] order = [0, 2, 3, 1];
        for (var eighth = 0; eighth < 4; eighth++)
            song.Play(Player.Guitar, at + eighth, 2, notes[order[eighth] % notes.Length], eighth == 0 ? 3 : 2);
    }

    /// <summary>Plays a fast, driving bar.</summary>
    public static void Drive(Song song, int bar, int root)
    {
        var at = bar * 8f;
        int[] steps = [0, 0, 12, 0, 0, 12, 0, 7];
        for (var eighth = 0; eighth < 8; eighth++)
            song.Play(Player.Bass, at + eighth, 1, (root > 45 ? root - 12 : root) + steps[eighth], eighth % 3 == 0 ? 4 : 2);

        foreach (var eighth in (ReadOnlySpan<float>)[0, 1.5f, 3, 4, 6, 7])
            song.Play(Player.Drum, at + eighth, 1, BassDrum, eighth is 0 or 4 ? 4 : 2);

        float[] slaps = bar % 4 == 3 ? [2, 4, 5, 6, 6.5f, 7, 7.5f] : [2, 6];
        foreach (var eighth in slaps)
            song.Play(Player.Slap, at + eighth, 1, Snare, 4);

        for (var sixteenth = 0; sixteenth < 16; sixteenth++)
            song.Play(Player.Shaker, at + sixteenth / 2f, 1, Shaken, sixteenth % 4 == 0 ? 3 : 1);
    }

    private static void PlayBass(Song song, float at, string chord, bool isSecond, bool strum)
    {
        var names = chord.Split('/');
        var low = Song.Pitch(names[^1].TrimEnd('m') + "2");
        if (low > 47)
            low -= 12;

        var fifth = low + 7 > 47 ? low - 5 : low + 7;
        song.Play(Player.Bass, at, 3, isSecond && names.Length == 1 ? fifth : low);
        if (strum && isSecond)
            song.Play(Player.Bass, at + 3, 1, low, 2);
    }

    /// <summary>Returns the chord's notes within the guitar's middle range, the lowest first.</summary>
    private static int[] NotesOf(string chord)
    {
        var name = chord.Split('/')[0];
        var root = Song.Pitch(name.TrimEnd('m') + "3");
        int[] notes = [root, root + (name.EndsWith('m') ? 3 : 4), root + 7];
        return [.. notes.SelectMany(note => new[] { note, note + 12 }).Where(note => note is >= 52 and <= 70).Order()];
    }

    /// <summary>Strums a chord: one string shortly after the other.</summary>
    private static void Stroke(Song song, float at, int[] notes, int strength)
    {
        for (var i = 0; i < notes.Length; i++)
            song.Play(Player.Guitar, at + i * 0.035f, 1, notes[i], strength - i / 3);
    }

    private static void Beat(Song song, float at, int drums, bool fill)
    {
        song.Play(Player.Drum, at, 1, BassDrum, 4);
        song.Play(Player.Drum, at + 4, 1, BassDrum, 3);
        song.Play(Player.Drum, at + 5, 1, BassDrum, 2);
        song.Play(Player.Slap, at + 2, 1, Snare);
        song.Play(Player.Slap, at + 6, 1, Snare);
        Shake(song, at, every: 1, strength: 2);
        if (drums > 1)
            song.Play(Player.Block, at + 3, 1, 86, 2);

        int[] run = fill ? [86, 86, 81, 79] : [];
        for (var i = 0; i < run.Length; i++)
            song.Play(Player.Block, at + 6 + i * 0.5f, 1, run[i], 2 + i / 2);
    }

    /// <summary>Plays the shaker, a little louder off the beat.</summary>
    private static void Shake(Song song, float at, int every, int strength)
    {
        for (var eighth = 0; eighth < 8; eighth += every)
            song.Play(Player.Shaker, at + eighth, 1, Shaken, strength + eighth % 2);
    }
}
