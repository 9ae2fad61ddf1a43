namespace Borvane.Engine;

/// <summary>A state machine and the clips that it plays. An animator may switch to another one of the same machine.</summary>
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

    /// <summary>
    /// A controller of the same machine with other clips. Where <paramref name="replace"/> returns null, the machine's own clip
    /// stays.
    /// </summary>
    public AnimatorController Override(string name, Func<AnimationClip, AnimationClip?> replace) =>
        new(name, Machine, [.. Machine.Clips.Select(replace)]);

    /// <summary>Adds each clip of the machine with its replacement, or null, in a fixed order.</summary>
    public void GetOverrides(List<(AnimationClip Base, AnimationClip? Clip)> into)
    {
        for (var i = 0; i < overrides.Length; i++)
            into.Add((Machine.Clips[i], overrides[i]));
    }

    public override string ToString() => Name;

    internal AnimationClip Playing(int clip) => overrides[clip] ?? Machine.Clips[clip];
}
