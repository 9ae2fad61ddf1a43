namespace Borvane.Engine;

/// <summary>What was recorded: samples of 16 bits, one side or left and right in turn.</summary>
public sealed record Recording(short[] Samples, int Channels = 1)
{
    public int Frames => Samples.Length / Channels;
}

/// <summary>
/// A sound by its name. It is made by code, once for a process, and silent until then. One that comes often has several takes
/// that differ a little, or a row of them would sound like a machine.
/// </summary>
public sealed class AudioClip(string name, int takes, Func<int, Recording> make)
{
    private Func<int, Recording>? make = make;
    private volatile Recording[] recordings = [];

    public string Name { get; } = name;

    public int Takes { get; } = takes;

    public bool IsMade => recordings.Length > 0;

    /// <summary>Seconds of its longest take; 0 until it is made.</summary>
    public double Length { get; private set; }

    /// <summary>Makes it, unless it is made already. Any thread may ask.</summary>
    public IReadOnlyList<Recording> Make()
    {
        lock (this)
        {
            if (make is null)
                return recordings;

            var made = new Recording[Takes];
            for (var take = 0; take < made.Length; take++)
                made[take] = make(take);

            // With the recipe goes what it kept, as the song of which this is a part.
            make = null;
            Length = made.Max(recording => recording.Frames) / (double)SoundStage.Rate;
            return recordings = made;
        }
    }

    public override string ToString() => Name;

    internal Recording? Pick(RandomSource chance)
    {
        var made = recordings;
        return made.Length == 0 ? null : made[chance.Range(0, made.Length)];
    }
}
