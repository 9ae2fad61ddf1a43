namespace Borvane.Client.Match.Hud;

/// <summary>The part that a bar has just lost: a strip that shrinks to the bar's new value. Each loss restarts it.</summary>
internal struct Telegraph
{
    public const float Seconds = 1.5f;

    private float from;
    private float to;
    private float age;

    /// <summary>How far the strip reaches now; 0 when there is none.</summary>
    public readonly float Part => from > to && age < Seconds ? float.Lerp(from, to, Ease.InOutCircular(age / Seconds)) : 0;

    /// <param name="part">How full the bar is now.</param>
    public void Follow(float part, float delta)
    {
        age += delta;
        if (part < to)
        {
            from = to;
            age = 0;
        }

        to = part;
    }

    /// <summary>Sets the value for another character, so that the difference doesn't count as a loss.</summary>
    public void Begin(float part)
    {
        from = part;
        to = part;
        age = Seconds;
    }
}
