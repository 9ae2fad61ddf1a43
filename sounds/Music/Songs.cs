namespace Borvane.Sounds.Music;

/// <summary>The game's music. All pieces share their key, motif and instruments, so that any can follow any other.</summary>
internal static class Songs
{
    /// <summary>Samples per beat: 104 beats a minute. A whole number, so that parts join exactly.</summary>
    private const int Beat = 27_700;

    /// <summary>Samples per beat: 132 beats a minute.</summary>
    private const int HurriedBeat = 21_800;

    private const string Theme = """
        A4:2 D5:3 E5 F#5:2 | E5:3 C#5 A4:4 | B4:2 D5:3 E5 F#5:2 | G5:3 F#5 D5:4 |
        A5:3 F#5 D5:2 F#5:2 | G5:2 F#5 E5 D5:2 B4:2 | E5:2 G5 F#5 E5:2 C#5:2 | D5:5 -:3
        """;

    private const string Bridge = """
        B4:4 D5:2 F#5:2 | E5 F#5:3 C#5:4 | D5:4 B4:2 D5:2 | A4:4 D5:2 E5:2 |
        G5:4 F#5:2 E5:2 | F#5:3 D5 B4:4 | E5:2 G5:2 E5:2 C5:2 | C#5:2 E5:2 A5:4
        """;

    private const string Quiet = """
        D5 G5 B5:2 -:4 | E5 A5 C#6:2 -:4 | C#5 F#5 A5:2 -:4 | D5 F#5 B5:2 A5:2 F#5:2 |
        G5:3 A5 B5:4 | A5:3 B5 C#6:4 | D6:4 A5:2 F#5:2 | D5:4 -:4
        """;

    private const string Chase = "D4 A4 D5 A4 D4 A4 D5 A4 | D4 A4 D5 A4 F5:2 E5:2 | C4 G4 C5 G4 C4 G4 E5 G4 | D4 A4 D5 A4 D4 A4 D5 A4";

    /// <summary>The number of parts of the menu's music. Each is eight bars long.</summary>
    public const int MenuParts = 4;

    /// <summary>The melody; the melody with more instruments; a thoughtful part; a nearly empty one.</summary>
    public static Song Menu()
    {
        var song = new Song(Beat, 8 * MenuParts);
        string[] home = ["D", "A/C#", "Bm", "G", "D", "G", "Em A", "D"];
        Accompaniment.Play(song, 0, home, strum: true, drums: 1);
        Accompaniment.Play(song, 8, home, strum: true, drums: 2);
        Accompaniment.Play(song, 16, ["Bm", "F#m", "G", "D", "Em", "Bm", "C", "A"], strum: false, drums: 1);
        Accompaniment.Play(song, 24, ["G", "A", "F#m", "Bm", "G", "A", "D", "D A"], strum: false, drums: 0);
        song.Tune(Player.Marimba, 0, Theme);
        song.Tune(Player.Whistle, 8, Theme, strength: 2);
        song.Tune(Player.Marimba, 8, Theme, transpose: -12, strength: 2);
        song.Tune(Player.Bells, 12, "-:6 A5 B5 | -:6 D6 B5 | -:6 G5 A5 | F#5 A5 D6:2 -:4", strength: 2);
        song.Tune(Player.Accordion, 16, Bridge, strength: 2);
        song.Tune(Player.Marimba, 20, "-:4 B4 E5 G5 B5 | -:4 F#5 D5 B4 F#4 | -:4 G4 C5 E5 G5 | -:4 E5 C#5 A4 E4", strength: 1);
        song.Tune(Player.Bells, 24, Quiet);
        song.Tune(Player.Marimba, 24, Quiet, transpose: -12, strength: 2);
        song.Tune(Player.Whistle, 28, "B4:6 -:2 | C#5:6 -:2 | D5:8 | A4:4 -:4", strength: 1);
        return song;
    }

    /// <summary>The music of matchmaking: the same beat with few instruments, and a motif that never resolves.</summary>
    public static Song Search()
    {
        var song = new Song(Beat, 8);
        string[] chords = ["Bm", "Bm", "G", "G", "Em", "Em", "A", "A"];
        for (var bar = 0; bar < chords.Length; bar++)
        {
            Accompaniment.PlayHalf(song, bar * 8, chords[bar], isSecond: false, strum: false, bass: true);
            for (var eighth = 0; eighth < 8; eighth += 2)
                song.Play(Player.Block, bar * 8 + eighth, 1, eighth == 0 ? 81 : 86, eighth == 0 ? 3 : 2);
        }

        song.Tune(Player.Marimba, 0, "-:4 F#4 B4 D5:2 | -:8 | -:4 G4 B4 D5:2 | -:8 | -:4 G4 B4 E5:2 | -:8 | -:4 A4 C#5 E5:2 | -:4 E5:4", strength: 2);
        return song;
    }

    /// <summary>
    /// The music of the last circle: faster, in minor, on drums and low strings. It quotes the first notes of the theme.
    /// </summary>
    public static Song LastCircle()
    {
        var song = new Song(HurriedBeat, 16);
        string[] roots = ["D", "D", "C", "D", "D", "F", "G", "A", "D", "D", "C", "D", "G", "F", "E", "A"];
        for (var bar = 0; bar < roots.Length; bar++)
            Accompaniment.Drive(song, bar, Song.Pitch(roots[bar] + "2"));

        song.Tune(Player.Marimba, 0, Chase);
        song.Tune(Player.Marimba, 8, Chase);
        song.Tune(Player.Accordion, 4, "A4:2 D5:3 E5 F5:2 | E5:3 C5 A4:4 | B4:2 D5:3 E5 G5:2 | E5:4 C#5:4");
        song.Tune(Player.Whistle, 12, "G5:3 F5 D5:4 | F5:3 E5 C5:4 | B4:2 E5:2 G5:4 | E5:4 C#5:4", strength: 2);
        return song;
    }
}
