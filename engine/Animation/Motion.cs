namespace Borvane.Engine;

/// <summary>One clip of a blend. Where the parameters equal its place, only this clip plays.</summary>
public readonly record struct MotionPart(AnimationClip Clip, Vector2 Place, float TimeScale = 1);

/// <summary>The animation of a state: none, one clip, or several that are blended by one or two parameters.</summary>
public sealed class Motion
{
    public const int MostParts = 8;

    public static readonly Motion None = new();

    private Motion(params MotionPart[] parts) => Parts = parts;

    internal MotionPart[] Parts { get; }

    /// <summary>The parameters that control the blend.</summary>
    internal string? Across { get; private init; }

    internal string? Along { get; private init; }

    public static implicit operator Motion(AnimationClip clip) => new(new MotionPart(clip, default));

    /// <summary>Blends from one clip to another as a parameter goes from 0 to 1.</summary>
    public static Motion Between(string parameter, AnimationClip from, AnimationClip to) =>
        new(new(from, Vector2.Zero), new(to, Vector2.UnitX)) { Across = parameter };

    /// <summary>Blends clips that are placed around a centre, by two parameters.</summary>
    public static Motion Around(string across, string along, params MotionPart[] parts) =>
        new(parts) { Across = across, Along = along };

    /// <summary>Computes the weights of the clips, whose sum is 1.</summary>
    internal void Weigh(Vector2 place, Span<float> weights)
    {
        var sum = 0f;
        for (var i = 0; i < Parts.Length; i++)
        {
            var weight = 1f;
            for (var other = 0; other < Parts.Length; other++)
            {
                var way = Parts[other].Place - Parts[i].Place;
                if (other != i)
                    weight = MathF.Min(weight, 1 - Vector2.Dot(place - Parts[i].Place, way) / way.LengthSquared());
            }

            weights[i] = MathF.Max(weight, 0);
            sum += weights[i];
        }

        for (var i = 0; i < Parts.Length; i++)
            weights[i] = sum > 0 ? weights[i] / sum : i == 0 ? 1 : 0;
    }
}
