using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Borvane.Engine;

/// <summary>Plays the recording of a voice, with its pitch, filter and panning.</summary>
internal static class VoiceTape
{
    private const float Scale = 1f / 32768;

    /// <summary>Adds a block of a voice to the output, and its share for the reverb. False when the voice has ended.</summary>
    public static bool Mix(Voice voice, long clock, float share, Span<float> output, Span<float> echo)
    {
        var frames = echo.Length;
        if (Begin(voice, clock, frames) is not { } from)
            return !voice.IsReleased;

        var isGoing = Fade(voice, frames);
        var gain = voice.Gain * (voice.Group?.Gain ?? 1) * share * voice.Presence * Scale;
        var sides = gain * new Vector2(MathF.Sqrt(1 - voice.Pan), MathF.Sqrt(1 + voice.Pan));
        if (!voice.HasStarted)
        {
            voice.HasStarted = true;
            voice.Sides = voice.FadeIn > 0 ? Vector2.Zero : sides;
        }

        var step = (sides - voice.Sides) / frames;
        var goesOn = voice.Recording.Channels == 1
            ? MixOne(voice, output[(2 * from)..], echo[from..], step)
            : MixTwo(voice, output[(2 * from)..], step);
        voice.Sides = sides;
        return goesOn && isGoing;
    }

    /// <summary>Advances a voice without producing samples. False when the voice has ended.</summary>
    public static bool Skip(Voice voice, long clock, int frames)
    {
        if (voice.IsReleased)
            return false;

        if (Begin(voice, clock, frames) is not { } from)
            return true;

        voice.HasStarted = true;
        voice.Presence = 1;
        voice.At += (frames - from) * (double)voice.Pitch;
        var length = voice.Recording.Frames;
        if (voice.IsLoop)
            voice.At %= length;

        return voice.At < length;
    }

    /// <summary>The position in the block at which a voice begins; null when it begins later.</summary>
    private static int? Begin(Voice voice, long clock, int frames)
    {
        if (voice.HasStarted || voice.StartsAt == Voice.Now)
            return 0;

        var wait = voice.StartsAt - clock;
        if (wait >= frames)
            return null;

        // A voice that starts too late continues where it should be by now.
        voice.At += Math.Max(0, -wait);
        return (int)Math.Max(0, wait);
    }

    /// <summary>Applies the fades. False when a voice that was told to stop has faded out.</summary>
    private static bool Fade(Voice voice, int frames)
    {
        if (voice.IsReleased)
        {
            voice.Presence = MathF.Max(0, voice.Presence - (float)frames / Math.Max(frames, voice.FadeOut));
            return voice.Presence > 0;
        }

        voice.Presence = MathF.Min(1, voice.Presence + (float)frames / Math.Max(frames, voice.FadeIn));
        return true;
    }

    private static bool MixOne(Voice voice, Span<float> output, Span<float> echo, Vector2 step)
    {
        var samples = voice.Recording.Samples;
        var stereo = MemoryMarshal.Cast<float, Vector2>(output);
        var at = voice.At;
        var pitch = (double)voice.Pitch;
        var sides = voice.Sides;
        var (first, second) = (voice.Muffled.X, voice.Muffled.Y);
        var keep = voice.Brightness >= Voice.Clear ? 1 : 1 - MathF.Exp(-MathF.Tau * voice.Brightness / SoundStage.Rate);
        var share = voice.Echo;
        var goesOn = true;
        for (var i = 0; i < stereo.Length; i++)
        {
            var whole = (int)at;
            if (whole >= samples.Length)
            {
                goesOn = voice.IsLoop;
                if (!goesOn)
                    break;

                at -= samples.Length;
                whole = (int)at;
            }

            var part = (float)(at - whole);
            var loops = voice.IsLoop;
            var sample = whole + 4 <= samples.Length
                ? Between(samples.AsSpan(whole, 4), part)
                : Between([samples[whole], Past(samples, whole + 1, loops), Past(samples, whole + 2, loops), Past(samples, whole + 3, loops)], part);
            first += keep * (sample - first);
            second += keep * (first - second);
            var heard = second * sides;
            stereo[i] += heard;
            echo[i] += (heard.X + heard.Y) * share;
            sides += step;
            at += pitch;
        }

        voice.At = at;
        voice.Muffled = new(first, second);
        return goesOn;
    }

    /// <summary>Interpolates between the middle two of four samples (Catmull-Rom), so that changed pitch sounds clean.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static float Between(ReadOnlySpan<short> four, float part)
    {
        float a = four[0], b = four[1], c = four[2], d = four[3];
        return b + 0.5f * part * (c - a + part * (2 * a - 5 * b + 4 * c - d + part * (3 * (b - c) + d - a)));
    }

    /// <summary>The sample at an index. After the end it is silence, or the beginning of a loop.</summary>
    private static short Past(short[] samples, int place, bool isLoop) =>
        place < samples.Length ? samples[place] : isLoop ? samples[place % samples.Length] : (short)0;

    /// <summary>Plays stereo recordings, which are music, without pitch, filter and reverb.</summary>
    private static bool MixTwo(Voice voice, Span<float> output, Vector2 step)
    {
        var samples = voice.Recording.Samples;
        var at = 2 * (int)voice.At;
        var (left, right) = (voice.Sides.X, voice.Sides.Y);
        var goesOn = true;
        for (var i = 0; i < output.Length; i += 2)
        {
            if (at >= samples.Length)
            {
                goesOn = voice.IsLoop;
                if (!goesOn)
                    break;

                at -= samples.Length;
            }

            output[i] += samples[at] * left;
            output[i + 1] += samples[at + 1] * right;
            at += 2;
            left += step.X;
            right += step.Y;
        }

        voice.At = at / 2;
        return goesOn;
    }
}
