namespace Borvane.Client.Match.Hud;

/// <summary>What a bar has just lost: a strip behind it that shrinks to what is left. Another loss begins it anew.</summary>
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

    /// <summary>Somebody else's bar: what was before is no loss.</summary>
    public void Begin(float part)
    {
        from = part;
        to = part;
        age = Seconds;
    }
}
