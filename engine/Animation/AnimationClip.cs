namespace Borvane.Engine;

/// <summary>Writes the pose of each bone at a point of a clip, from 0 to 1.</summary>
public delegate void ClipPose(float part, Span<BonePose> pose);

/// <summary>An animation whose poses are computed by a function. Without one it lasts its time and changes nothing.</summary>
public sealed class AnimationClip(string name, float length, ClipPose? pose = null, bool loops = false)
{
    private const int FramesPerSecond = 40;
    private readonly int steps = Math.Clamp((int)MathF.Ceiling(length * FramesPerSecond), 8, 120);
    private BonePose[]? frames;

    public string Name { get; } = name;

    /// <summary>In seconds.</summary>
    public float Length { get; } = length;

    public bool Loops { get; } = loops;

    public bool HasPose => pose is not null;

    /// <summary>Writes the pose at a time, counted in lengths of the clip. The first call computes all frames.</summary>
    public void Sample(float time, Span<BonePose> into)
    {
        var known = frames?.Length == (steps + 1) * into.Length ? frames : frames = Draw(into.Length);
        var place = (Loops ? time - MathF.Floor(time) : Math.Clamp(time, 0, 1)) * steps;
        var frame = Math.Min((int)place, steps - 1);
        var part = place - frame;
        var from = known.AsSpan(frame * into.Length, into.Length);
        var to = known.AsSpan((frame + 1) * into.Length, into.Length);
        for (var i = 0; i < into.Length; i++)
            into[i] = BonePose.Blend(from[i], to[i], part);
    }

    public override string ToString() => Name;

    private BonePose[] Draw(int bones)
    {
        var drawn = new BonePose[(steps + 1) * bones];
        Array.Fill(drawn, BonePose.Rest);
        for (var step = 0; step <= steps; step++)
            pose?.Invoke((float)step / steps, drawn.AsSpan(step * bones, bones));

        return drawn;
    }
}
