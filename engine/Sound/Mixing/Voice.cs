namespace Borvane.Engine;

/// <summary>
/// One sound that plays. The game's thread says how it is to be heard; the thread of the sound card reads that once a block and
/// glides there.
/// </summary>
internal sealed class Voice
{
    /// <summary>A start with the next block, in place of a time.</summary>
    public const long Now = long.MinValue;

    /// <summary>From here on nothing is muffled.</summary>
    public const float Clear = 18_000;

    private volatile bool isOver;
    private volatile bool isReleased;

    public required Recording Recording { get; init; }

    public required AudioMixerGroup? Group { get; init; }

    /// <summary>The sample of the clock at which it starts.</summary>
    public required long StartsAt { get; init; }

    public bool IsLoop { get; init; }

    public float Pitch { get; init; } = 1;

    /// <summary>Samples in which it comes and goes.</summary>
    public int FadeIn { get; init; }

    public float Gain { get; set; }

    /// <summary>From -1, left, to 1, right.</summary>
    public float Pan { get; set; }

    /// <summary>Hertz above which it is muffled.</summary>
    public float Brightness { get; set; } = Clear;

    /// <summary>The share of it that the village answers.</summary>
    public float Echo { get; set; }

    /// <summary>It has said all that it will say.</summary>
    public bool IsOver
    {
        get => isOver;
        set => isOver = value;
    }

    /// <summary>It was told to stop.</summary>
    public bool IsReleased => isReleased;

    /// <summary>Samples in which it dies away once it is told to stop.</summary>
    public int FadeOut { get; private set; }

    // What follows belongs to the mixer.

    /// <summary>The place in the recording, in its own samples.</summary>
    public double At { get; set; }

    public bool HasStarted { get; set; }

    /// <summary>The share that its fades leave, from 0 to 1.</summary>
    public float Presence { get; set; }

    /// <summary>Loudness on either side at the end of the last block.</summary>
    public Vector2 Sides { get; set; }

    /// <summary>The two steps of the filter that muffles it.</summary>
    public Vector2 Muffled { get; set; }

    public void Release(float seconds)
    {
        FadeOut = (int)(seconds * SoundStage.Rate);
        isReleased = true;
    }
}
