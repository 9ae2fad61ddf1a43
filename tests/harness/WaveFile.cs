using System.Runtime.InteropServices;
using Borvane.Engine;

namespace Borvane.Tests;

/// <summary>Saves sounds to artifacts/sounds, so that people can listen to them.</summary>
public static class WaveFile
{
    private const int BytesPerSample = 2;

    public static string Folder { get; } = Path.Combine(Path.GetDirectoryName(ContentFile.FindFolder())!, "artifacts", "sounds");

    public static void Write(string name, ReadOnlySpan<short> samples, int channels)
    {
        Directory.CreateDirectory(Folder);
        using var file = new BinaryWriter(File.Create(Path.Combine(Folder, $"{name}.wav")));
        var size = samples.Length * BytesPerSample;
        file.Write("RIFF"u8);
        file.Write(36 + size);
        file.Write("WAVEfmt "u8);
        file.Write(16);
        file.Write((short)1);
        file.Write((short)channels);
        file.Write(SoundStage.Rate);
        file.Write(SoundStage.Rate * channels * BytesPerSample);
        file.Write((short)(channels * BytesPerSample));
        file.Write((short)(8 * BytesPerSample));
        file.Write("data"u8);
        file.Write(size);
        file.Write(MemoryMarshal.AsBytes(samples));
    }

    /// <summary>Saves mixed sound in stereo, with interleaved samples.</summary>
    public static void Write(string name, ReadOnlySpan<float> mix)
    {
        var samples = new short[mix.Length];
        for (var i = 0; i < samples.Length; i++)
            samples[i] = (short)Math.Clamp(MathF.Round(mix[i] * short.MaxValue), short.MinValue, short.MaxValue);

        Write(name, samples, channels: 2);
    }
}
