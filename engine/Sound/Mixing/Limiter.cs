namespace Borvane.Engine;

/// <summary>
/// A look-ahead limiter, which keeps the mix from clipping: it delays the sound by 2 ms, so that it can lower the volume before a
/// peak, and raises it again slowly.
/// </summary>
internal sealed class Limiter
{
    /// <summary>Samples by which it delays the sound.</summary>
    public const int Ahead = 96;

    private const float Ceiling = 0.89f;
    private const float ReleaseSeconds = 0.12f;

    private static readonly float Release = 1 - MathF.Exp(-1 / (ReleaseSeconds * SoundStage.Rate));

    private readonly float[] waiting = new float[2 * Ahead];
    private readonly float[] wanted = new float[Ahead];
    private double sum = Ahead;
    private float held = 1;
    private int hold;
    private int at;

    public Limiter() => Array.Fill(wanted, 1);

    public void Run(Span<float> output)
    {
        for (var i = 0; i < output.Length; i += 2)
        {
            var peak = MathF.Max(MathF.Abs(output[i]), MathF.Abs(output[i + 1]));
            Follow(peak > Ceiling ? Ceiling / peak : 1);

            // The average over the delay makes the change of volume smooth.
            sum += held - wanted[at];
            wanted[at] = held;
            var gain = (float)(sum / Ahead);
            (output[i], waiting[2 * at]) = (waiting[2 * at] * gain, output[i]);
            (output[i + 1], waiting[2 * at + 1]) = (waiting[2 * at + 1] * gain, output[i + 1]);
            at = at + 1 == Ahead ? 0 : at + 1;
        }
    }

    /// <summary>Lowers the gain at once and holds it until the peak has passed.</summary>
    private void Follow(float need)
    {
        if (need <= held)
        {
            held = need;
            hold = Ahead;
        }
        else if (hold > 0)
        {
            hold--;
        }
        else
        {
            held += (need - held) * Release;
        }
    }
}
