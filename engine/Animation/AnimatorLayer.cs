namespace Borvane.Engine;

/// <summary>States of which one plays at a time, and the bones that they move.</summary>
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

    /// <summary>The first one is where the layer begins.</summary>
    public IReadOnlyList<AnimatorState> States => states;

    internal AnimatorMachine Machine { get; }

    internal ulong Bones { get; }

    internal List<AnimatorTransition> Always => always;

    /// <summary>Whether time can open a way that leads from everywhere.</summary>
    internal bool HasTimedWays { get; set; }

    /// <summary>A clip by its name alone, for a controller to replace. Each name has one, in all layers.</summary>
    public AnimationClip Clip(string name) => Machine.Clip(name);

    /// <param name="speed">A parameter that multiplies its speed.</param>
    /// <param name="pace">Multiplies its speed always.</param>
    public AnimatorState Add(string name, Motion? motion = null, string? speed = null, float pace = 1)
    {
        var state = new AnimatorState(this, name, motion ?? Motion.None, speed, pace);
        states.Add(state);
        return state;
    }

    /// <summary>
    /// A way to a state from wherever the layer is, tried after the present state's own ways. From that state itself it leads
    /// back to the beginning, if a trigger opens it.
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
