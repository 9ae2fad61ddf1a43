namespace Borvane.Engine;

/// <summary>How far a widget reaches along one side. A plain number is a fixed length.</summary>
public readonly record struct Length
{
    private Length(float? pixels, float share)
    {
        Pixels = pixels;
        Weight = share;
    }

    /// <summary>As long as what stands in it.</summary>
    public static Length Content => default;

    /// <summary>All that is left.</summary>
    public static Length Fill => Share(1);

    /// <summary>Of a fixed length.</summary>
    public float? Pixels { get; }

    /// <summary>Above 0 for a share.</summary>
    public float Weight { get; }

    public float AtLeast { get; init; }

    /// <summary>0 for no limit.</summary>
    public float AtMost { get; init; }

    public bool IsShare => Weight > 0;

    /// <summary>In a row or column its part of what the others leave, by weight; elsewhere its part of the whole.</summary>
    public static Length Share(float weight) => new(null, weight);

    public static implicit operator Length(float pixels) => new(pixels, 0);

    public float Bound(float length) => MathF.Max(AtLeast, AtMost > 0 ? MathF.Min(length, AtMost) : length);
}
