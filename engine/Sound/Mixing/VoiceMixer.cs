using System.Collections.Concurrent;

namespace Borvane.Engine;

/// <summary>
/// Mixes all voices to interleaved stereo, and counts the samples that it has produced as its clock. It doesn't depend on a sound
/// device: any thread may request samples. Mixing allocates nothing.
/// </summary>
internal sealed class VoiceMixer
{
    /// <summary>Volumes are set once in this many samples, and interpolated in between.</summary>
    private const int Block = 256;

    /// <summary>The most voices that play at once. There are a few more places, for voices that fade out.</summary>
    private const int Most = 64;

    /// <summary>How much music is lowered while others are loud: 6 dB.</summary>
    private const float MostYielded = 0.5f;

    private readonly Voice?[] voices = new Voice?[Most + 32];
    private readonly ConcurrentQueue<Voice> arriving = new();
    private readonly Lock turn = new();
    private readonly float[] echo = new float[Block];
    private readonly Reverb village = new();
    private readonly Limiter limiter = new();
    private long clock;
    private float loudness;

    /// <summary>The number of samples produced so far.</summary>
    public long Clock => Volatile.Read(ref clock);

    public void Add(Voice voice) => arriving.Enqueue(voice);

    public void Render(Span<float> output)
    {
        lock (turn)
        {
            while (output.Length > 0)
            {
                var block = output[..Math.Min(output.Length, 2 * Block)];
                RenderBlock(block);
                output = output[block.Length..];
            }
        }
    }

    /// <summary>Advances the clock without producing samples.</summary>
    public void Skip(int frames)
    {
        lock (turn)
        {
            SeatAll();
            for (var i = 0; i < voices.Length; i++)
            {
                if (voices[i] is { } voice && !VoiceTape.Skip(voice, clock, frames))
                    Leave(i);
            }

            Volatile.Write(ref clock, clock + frames);
        }
    }

    private void RenderBlock(Span<float> output)
    {
        var frames = output.Length / 2;
        output.Clear();
        echo.AsSpan(0, frames).Clear();
        SeatAll();

        MixAll(output, yielding: false);
        FollowLoudness(output);
        MixAll(output, yielding: true);

        village.Add(echo.AsSpan(0, frames), output);
        limiter.Run(output);
        Volatile.Write(ref clock, clock + frames);
    }

    private void MixAll(Span<float> output, bool yielding)
    {
        var share = yielding ? 1 - loudness * MostYielded : 1;
        var toEcho = echo.AsSpan(0, output.Length / 2);
        for (var i = 0; i < voices.Length; i++)
        {
            if (voices[i] is { } voice && (voice.Group?.Yields ?? false) == yielding && !VoiceTape.Mix(voice, clock, share, output, toEcho))
                Leave(i);
        }
    }

    /// <summary>Measures how far the current sounds lower the music. That rises quickly and falls slowly.</summary>
    private void FollowLoudness(ReadOnlySpan<float> output)
    {
        var energy = 0f;
        foreach (var sample in output)
            energy += sample * sample;

        var now = MathF.Min(1, MathF.Sqrt(energy / output.Length) * 12);
        loudness += (now - loudness) * (now > loudness ? 0.2f : 0.006f);
    }

    private void SeatAll()
    {
        while (arriving.TryDequeue(out var next))
            Seat(next);
    }

    /// <summary>Gives a voice a place. When too many play, the softest one is dropped, but never a loop or music.</summary>
    private void Seat(Voice next)
    {
        var free = -1;
        var sounding = 0;
        Voice? softest = null;
        for (var i = 0; i < voices.Length; i++)
        {
            if (voices[i] is not { } voice)
            {
                free = i;
            }
            else if (!voice.IsReleased)
            {
                sounding++;
                if (!IsLasting(voice) && (softest is null || voice.Gain < softest.Gain))
                    softest = voice;
            }
        }

        if (free < 0 || (sounding >= Most && (softest is null || (softest.Gain > next.Gain && !IsLasting(next)))))
        {
            next.IsOver = true;
            return;
        }

        if (sounding >= Most)
            softest!.Release(0);

        voices[free] = next;
    }

    /// <summary>Whether the voice is a loop or music, whose absence would be heard for a long time.</summary>
    private static bool IsLasting(Voice voice) => voice.IsLoop || voice.Group?.Yields == true;

    private void Leave(int seat)
    {
        voices[seat]!.IsOver = true;
        voices[seat] = null;
    }
}
