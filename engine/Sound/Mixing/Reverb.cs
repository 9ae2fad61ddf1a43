namespace Borvane.Engine;

/// <summary>
/// A reverb: eight delay lines that feed each other and lose treble each time (a feedback delay network). All voices share one,
/// and each sends it a share of its sound.
/// </summary>
public sealed class Reverb
{
    private const int Lines = 8;

    // Primes, so that the echoes of the lines don't coincide.
    private static readonly int[] Lengths = [1031, 1327, 1523, 1871, 2053, 2311, 2617, 2999];

    private readonly float[][] lines;
    private readonly float[] keeps = new float[Lines];
    private readonly float[] dulled = new float[Lines];
    private readonly int[] places = new int[Lines];
    private readonly float brightness;

    /// <param name="seconds">Until the reverb has fallen by 60 dB.</param>
    /// <param name="size">The size of the place; 1 is a village square.</param>
    /// <param name="damping">From 0, bare walls, to 1, felt.</param>
    public Reverb(float seconds = 0.9f, float size = 1, float damping = 0.35f)
    {
        brightness = 1 - damping;
        lines = [.. Lengths.Select(length => new float[(int)(length * size)])];
        for (var i = 0; i < Lines; i++)
            keeps[i] = MathF.Pow(10, -3 * lines[i].Length / (seconds * SoundStage.Rate));
    }

    /// <summary>Adds the reverb of a mono input to an interleaved stereo output.</summary>
    public void Add(ReadOnlySpan<float> input, Span<float> output, float gain = 1)
    {
        Span<float> heard = stackalloc float[Lines];
        for (var i = 0; i < input.Length; i++)
        {
            var sum = 0f;
            for (var line = 0; line < Lines; line++)
            {
                dulled[line] += brightness * (lines[line][places[line]] - dulled[line]);
                heard[line] = dulled[line] * keeps[line];
                sum += heard[line];
            }

            // Each line is fed by all others, by a reflection that loses no energy (a Householder matrix).
            sum *= 2f / Lines;
            for (var line = 0; line < Lines; line++)
            {
                lines[line][places[line]] = heard[line] - sum + input[i];
                if (++places[line] == lines[line].Length)
                    places[line] = 0;
            }

            output[2 * i] += gain * (heard[0] - heard[2] + heard[4] - heard[6]);
            output[2 * i + 1] += gain * (heard[1] - heard[3] + heard[5] - heard[7]);
        }
    }
}
