using Borvane.Engine;
using Borvane.Sounds;
using Borvane.Sounds.Synthesis;

namespace Borvane.Tests.Sounds;

/// <summary>Generates all sounds and saves them to artifacts/sounds.</summary>
public sealed class SoundBookTests
{
    /// <summary>
    /// Decibels. The quietest sound must still be audible in a quiet moment, and the loudest must leave room for others.
    /// </summary>
    private const float Quietest = -45;

    /// <inheritdoc cref="Quietest"/>
    private const float HighestPeak = -0.9f;

    private const float MostBias = 0.0005f;

    [Fact]
    public void Every_sound_is_audible_and_none_clicks_or_clips()
    {
        var faults = SoundBook.All.Clips.AsParallel().SelectMany(FaultsOf).Order().ToList();

        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    private static IEnumerable<string> FaultsOf(AudioClip clip)
    {
        var takes = clip.Make();
        for (var i = 0; i < takes.Count; i++)
        {
            var take = takes[i];
            var name = takes.Count > 1 ? $"{clip.Name}_{i + 1}" : clip.Name;
            WaveFile.Write(name, take.Samples, take.Channels);
            for (var channel = 0; channel < take.Channels; channel++)
            {
                var wave = Side(take, channel);
                var loudness = Measure.Loudness(wave);
                if (loudness < Quietest)
                    yield return $"{name} is silent: {loudness:F1} dB";

                if (Measure.Peak(wave) > HighestPeak)
                    yield return $"{name} clips: its peak is {Measure.Peak(wave):F1} dB";

                if (MathF.Abs(wave.Average()) > MostBias)
                    yield return $"{name} clicks at its start and end: its average is {wave.Average():F5}, not 0";

                if (!EndsInSilence(wave) && !Follows(wave, Side(Next(clip).Make()[0], channel)))
                    yield return $"{name} clicks at its end: it neither ends in silence nor continues in {Next(clip).Name}";
            }
        }
    }

    private static bool EndsInSilence(float[] wave) => MathF.Abs(wave[^1]) < 0.0002f;

    /// <summary>Returns the clip that follows: a loop repeats itself, a part of a song is followed by the next part.</summary>
    private static AudioClip Next(AudioClip clip)
    {
        var song = clip.Name.TrimEnd("0123456789".ToCharArray());
        var parts = SoundBook.All.Clips.Where(other => song.EndsWith('_') && other.Name.StartsWith(song, StringComparison.Ordinal)).ToList();
        return parts.Count > 0 ? parts[(parts.IndexOf(clip) + 1) % parts.Count] : clip;
    }

    /// <summary>Whether there is no click between two clips: the curve must not bend more sharply there than around it.</summary>
    private static bool Follows(float[] wave, float[] next)
    {
        const int Around = 400;
        float[] seam = [.. wave[^Around..], .. next[..Around]];
        var bends = Enumerable.Range(2, seam.Length - 2).Select(i => MathF.Abs(seam[i] - 2 * seam[i - 1] + seam[i - 2])).ToArray();
        var atSeam = MathF.Max(bends[Around - 2], bends[Around - 1]);
        return atSeam <= 1.5f * bends.Where((_, i) => i is < Around - 2 or > Around - 1).Max();
    }

    private static float[] Side(Recording take, int channel)
    {
        var side = new float[take.Frames];
        for (var i = 0; i < side.Length; i++)
            side[i] = take.Samples[i * take.Channels + channel] / 32768f;

        return side;
    }
}
