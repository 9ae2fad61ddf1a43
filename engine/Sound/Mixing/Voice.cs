namespace Borvane.Engine;

/// <summary>
/// One playing sound. The game's thread sets how it is to be heard; the audio thread reads that once a block and interpolates to
/// it.
/// </summary>
internal sealed class Voice
{
    /// <summary>For <see cref="StartsAt"/>: starts with the next block.</summary>
    public const long Now = long.MinValue;

    /// <summary>From this <see cref="Brightness"/> on, nothing is filtered.</summary>
    public const float Clear = 18_000;

    private volatile bool isOver;
    private volatile bool isReleased;

    public required Recording Recording { get; init; }

    public required AudioMixerGroup? Group { get; init; }

    /// <summary>The time at which it starts, in samples of the mixer's clock.</summary>
    public required long StartsAt { get; init; }

    public bool IsLoop { get; init; }

    public float Pitch { get; init; } = 1;

    /// <summary>The length of its fade-in, in samples.</summary>
    public int FadeIn { get; init; }

    public float Gain { get; set; }

    /// <summary>From -1, left, to 1, right.</summary>
    public float Pan { get; set; }

    /// <summary>The cutoff frequency of its low-pass filter, in hertz.</summary>
    public float Brightness { get; set; } = Clear;

    /// <summary>The share of it that goes to the reverb.</summary>
    public float Echo { get; set; }

    /// <summary>Whether it has ended.</summary>
    public bool IsOver
    {
        get => isOver;
        set => isOver = value;
    }

    /// <summary>Whether it was told to stop.</summary>
    public bool IsReleased => isReleased;

    /// <summary>The length of its fade-out after it was told to stop, in samples.</summary>
    public int FadeOut { get; private set; }

    // Only the mixer uses the members below.

    /// <summary>The position in the recording, in samples.</summary>
    public double At { get; set; }

    public bool HasStarted { get; set; }

    /// <summary>The volume that its fades leave, from 0 to 1.</summary>
    public float Presence { get; set; }

    /// <summary>The volumes of the left and right side at the end of the last block.</summary>
    public Vector2 Sides { get; set; }

    /// <summary>The state of its low-pass filter, which has two stages.</summary>
    public Vector2 Muffled { get; set; }

    public void Release(float seconds)
    {
        FadeOut = (int)(seconds * SoundStage.Rate);
        isReleased = true;
    }
}
