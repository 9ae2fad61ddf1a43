namespace Borvane.Engine;

/// <summary>A state of a layer, with the motion that it plays.</summary>
public sealed class AnimatorState
{
    private readonly List<AnimatorTransition> ways = [];
    private readonly AnimatorLayer layer;
    private readonly int[] clips;
    private readonly int speed;
    private readonly float pace;
    private readonly int across;
    private readonly int along;

    internal AnimatorState(AnimatorLayer layer, string name, Motion motion, string? speed, float pace)
    {
        var machine = layer.Machine;
        this.layer = layer;
        this.pace = pace;
        Name = name;
        Hash = Animator.HashOf(name);
        Motion = motion;
        clips = [.. motion.Parts.Select(part => machine.PlaceOf(part.Clip))];
        this.speed = speed is null ? -1 : machine.Find(speed);
        across = motion.Across is null ? -1 : machine.Find(motion.Across);
        along = motion.Along is null ? -1 : machine.Find(motion.Along);
    }

    public string Name { get; }

    public int Hash { get; }

    public Motion Motion { get; }

    internal List<AnimatorTransition> Ways => ways;

    /// <summary>Whether one of its transitions depends on the time.</summary>
    internal bool HasTimedWays { get; set; }

    /// <summary>Adds a transition to another state. Transitions are tried in the order in which they were added.</summary>
    public AnimatorTransition To(AnimatorState next, float seconds = 0.1f)
    {
        var way = new AnimatorTransition(layer, next, seconds, from: this);
        ways.Add(way);
        return way;
    }

    public override string ToString() => Name;

    internal float SpeedOf(AnimatorValue[] values) => speed < 0 ? pace : pace * values[speed].AsFloat;

    /// <summary>The length of the current blend in seconds, at normal speed.</summary>
    internal float LengthOf(AnimatorController controller, AnimatorValue[] values)
    {
        Span<float> weights = stackalloc float[Motion.MostParts];
        Weigh(values, weights);
        var length = 0f;
        for (var i = 0; i < clips.Length; i++)
            length += weights[i] * controller.Playing(clips[i]).Length / Motion.Parts[i].TimeScale;

        return length > 0 ? length : 1;
    }

    /// <summary>Writes the blended pose. False when none of its clips has one.</summary>
    internal bool Pose(AnimatorController controller, AnimatorValue[] values, float time, Span<BonePose> pose, Span<BonePose> spare)
    {
        Span<float> weights = stackalloc float[Motion.MostParts];
        Weigh(values, weights);
        var sum = 0f;
        for (var i = 0; i < clips.Length; i++)
        {
            var clip = controller.Playing(clips[i]);
            if (weights[i] <= 0 || !clip.HasPose)
                continue;

            sum += weights[i];
            clip.Sample(time, sum == weights[i] ? pose : spare);
            if (sum != weights[i])
                BonePose.Blend(pose, spare, weights[i] / sum);
        }

        return sum > 0;
    }

    private void Weigh(AnimatorValue[] values, Span<float> weights)
    {
        if (clips.Length == 1)
            weights[0] = 1;
        else
            Motion.Weigh(new(across < 0 ? 0 : values[across].AsFloat, along < 0 ? 0 : values[along].AsFloat), weights);
    }
}
