namespace Borvane.Engine;

/// <summary>A machine and the clips that it plays. Another one of the same machine can take its place at any moment.</summary>
public sealed class AnimatorController
{
    private readonly AnimationClip?[] overrides;

    public AnimatorController(string name, AnimatorMachine machine)
        : this(name, machine, new AnimationClip?[machine.Clips.Count])
    {
    }

    private AnimatorController(string name, AnimatorMachine machine, AnimationClip?[] overrides)
    {
        Name = name;
        Machine = machine;
        this.overrides = overrides;
    }

    public string Name { get; }

    public AnimatorMachine Machine { get; }

    /// <summary>The same machine with other clips. Where the answer is none the machine's own clip stays.</summary>
    public AnimatorController Override(string name, Func<AnimationClip, AnimationClip?> replace) =>
        new(name, Machine, [.. Machine.Clips.Select(replace)]);

    /// <summary>Adds all pairs of a machine's clip and what plays in its place, in their fixed order.</summary>
    public void GetOverrides(List<(AnimationClip Base, AnimationClip? Clip)> into)
    {
        for (var i = 0; i < overrides.Length; i++)
            into.Add((Machine.Clips[i], overrides[i]));
    }

    public override string ToString() => Name;

    internal AnimationClip Playing(int clip) => overrides[clip] ?? Machine.Clips[clip];
}
