using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Borvane.Engine;

/// <summary>Runs a voice's recording past the ear: bent in pitch, muffled, and louder on one side.</summary>
internal static class VoiceTape
{
    private const float Scale = 1f / 32768;

    /// <summary>Adds what a voice says in a block, and what of it the village is to answer; false when it has ended.</summary>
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

    /// <summary>Moves on without a sound; false when the voice has ended.</summary>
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

    /// <summary>The place in the block at which a voice begins; none while its time is still to come.</summary>
    private static int? Begin(Voice voice, long clock, int frames)
    {
        if (voice.HasStarted || voice.StartsAt == Voice.Now)
            return 0;

        var wait = voice.StartsAt - clock;
        if (wait >= frames)
            return null;

        // Who comes too late goes on from where he should be.
        voice.At += Math.Max(0, -wait);
        return (int)Math.Max(0, wait);
    }

    /// <summary>Comes and goes; false when a voice that was told to stop is gone.</summary>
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

    /// <summary>A curve through four samples bends pitch without roughness (Catmull-Rom). It runs between the middle two.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static float Between(ReadOnlySpan<short> four, float part)
    {
        float a = four[0], b = four[1], c = four[2], d = four[3];
        return b + 0.5f * part * (c - a + part * (2 * a - 5 * b + 4 * c - d + part * (3 * (b - c) + d - a)));
    }

    /// <summary>Behind the end of a sound is silence, behind that of a loop its own beginning.</summary>
    private static short Past(short[] samples, int place, bool isLoop) =>
        place < samples.Length ? samples[place] : isLoop ? samples[place % samples.Length] : (short)0;

    /// <summary>Music: as it was recorded.</summary>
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
