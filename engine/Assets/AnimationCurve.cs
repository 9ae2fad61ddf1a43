namespace Borvane.Engine;

/// <summary>A value over time, linear between its keys and constant before the first and after the last one.</summary>
public sealed class AnimationCurve
{
    private readonly Vector2[] keys;

    public AnimationCurve()
        : this([])
    {
    }

    /// <summary>Creates a curve from keys (time, value) in any order.</summary>
    public AnimationCurve(IEnumerable<Vector2> keys) => this.keys = [.. keys.OrderBy(key => key.X)];

    public IReadOnlyList<Vector2> Keys => keys;

    /// <summary>Time of the last key; 0 without keys.</summary>
    public float Length => keys.Length == 0 ? 0 : keys[^1].X;

    public float Evaluate(float time)
    {
        if (keys.Length == 0)
            return 0;

        if (!(time > keys[0].X))
            return keys[0].Y;

        for (var i = 1; i < keys.Length; i++)
        {
            if (time >= keys[i].X)
                continue;

            var (from, to) = (keys[i - 1], keys[i]);
            return from.Y + (to.Y - from.Y) * (time - from.X) / (to.X - from.X);
        }

        return keys[^1].Y;
    }
}
