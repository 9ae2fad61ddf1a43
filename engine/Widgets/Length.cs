namespace Borvane.Engine;

/// <summary>The width or the height of a widget. A plain number is a fixed length.</summary>
public readonly record struct Length
{
    private Length(float? pixels, float share)
    {
        Pixels = pixels;
        Weight = share;
    }

    /// <summary>As long as the content.</summary>
    public static Length Content => default;

    /// <summary>All the room that is left.</summary>
    public static Length Fill => Share(1);

    /// <summary>The length, if it is fixed.</summary>
    public float? Pixels { get; }

    /// <summary>The weight of a share; 0 for other lengths.</summary>
    public float Weight { get; }

    public float AtLeast { get; init; }

    /// <summary>0 for no limit.</summary>
    public float AtMost { get; init; }

    public bool IsShare => Weight > 0;

    /// <summary>
    /// In a row or column, a share of the room that the others leave, by weight. Elsewhere, a share of the whole room.
    /// </summary>
    public static Length Share(float weight) => new(null, weight);

    public static implicit operator Length(float pixels) => new(pixels, 0);

    public float Bound(float length) => MathF.Max(AtLeast, AtMost > 0 ? MathF.Min(length, AtMost) : length);
}
