namespace Borvane.Client.Match.Characters;

/// <summary>What a bar has lost a moment ago: it stays for a while, then runs out.</summary>
internal sealed class Vanishing
{
    private const float SecondsToForget = 0.5f;

    private float shown;
    private float wait;
    private float last;

    /// <param name="value">How full the bar is now, 0 to 1.</param>
    /// <returns>How full it is with what it has lost.</returns>
    public float Follow(float value, float delta)
    {
        if (value < last)
            wait = SecondsToForget;

        last = value;
        wait -= delta;
        if (wait <= 0)
            shown -= delta;

        return shown = MathF.Max(shown, value);
    }
}
