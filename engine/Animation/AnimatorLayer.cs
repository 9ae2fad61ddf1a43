namespace Borvane.Engine;

/// <summary>A layer of an animation: states of which one plays at a time, and the bones that they move.</summary>
public sealed class AnimatorLayer
{
    private readonly List<AnimatorState> states = [];
    private readonly List<AnimatorTransition> always = [];

    internal AnimatorLayer(AnimatorMachine machine, string name, ulong bones)
    {
        Machine = machine;
        Name = name;
        Bones = bones;
    }

    public string Name { get; }

    /// <summary>The layer begins in the first one.</summary>
    public IReadOnlyList<AnimatorState> States => states;

    internal AnimatorMachine Machine { get; }

    internal ulong Bones { get; }

    internal List<AnimatorTransition> Always => always;

    /// <summary>Whether one of the transitions in <see cref="Always"/> depends on the time.</summary>
    internal bool HasTimedWays { get; set; }

    /// <summary>A clip without poses, which controllers replace by its name. All layers share it.</summary>
    public AnimationClip Clip(string name) => Machine.Clip(name);

    /// <param name="speed">The name of a parameter that multiplies its speed.</param>
    /// <param name="pace">A constant factor of its speed.</param>
    public AnimatorState Add(string name, Motion? motion = null, string? speed = null, float pace = 1)
    {
        var state = new AnimatorState(this, name, motion ?? Motion.None, speed, pace);
        states.Add(state);
        return state;
    }

    /// <summary>
    /// Adds a transition from any state, tried after the current state's own ones. It restarts the state to which it leads only
    /// if it needs a trigger.
    /// </summary>
    public AnimatorTransition ToFromAnywhere(AnimatorState next, float seconds = 0.1f)
    {
        var way = new AnimatorTransition(this, next, seconds);
        always.Add(way);
        return way;
    }

    internal AnimatorState? Find(int hash)
    {
        foreach (var state in states)
        {
            if (state.Hash == hash)
                return state;
        }

        return null;
    }
}
