namespace Borvane.Engine;

/// <summary>A transition to a state. It starts when all of its conditions hold.</summary>
public sealed class AnimatorTransition
{
    private readonly List<Condition> conditions = [];
    private readonly AnimatorLayer layer;
    private readonly AnimatorState? from;
    private float earliest;

    internal AnimatorTransition(AnimatorLayer layer, AnimatorState next, float seconds, AnimatorState? from = null)
    {
        this.layer = layer;
        Next = next;
        Seconds = seconds;
        this.from = from;
    }

    internal AnimatorState Next { get; }

    /// <summary>Seconds in which both states are blended.</summary>
    internal float Seconds { get; }

    /// <summary>Requires a bool that is on, or a trigger, which the transition resets.</summary>
    public AnimatorTransition When(string parameter) => Add(parameter, 1);

    public AnimatorTransition Unless(string parameter) => Add(parameter, 0);

    public AnimatorTransition When(string parameter, int value) => Add(parameter, value);

    /// <summary>Requires that a part of the state which it leaves has played; 1 is all of it.</summary>
    public AnimatorTransition After(float part = 1)
    {
        earliest = part;
        if (from is null)
            layer.HasTimedWays = true;
        else
            from.HasTimedWays = true;

        return this;
    }

    internal bool UsesTrigger { get; private set; }

    internal bool IsOpen(AnimatorValue[] values, float time)
    {
        if (time < earliest)
            return false;

        foreach (var condition in conditions)
        {
            if (values[condition.Parameter].Bits != condition.Bits)
                return false;
        }

        return true;
    }

    /// <summary>Marks the triggers that it used, a bit for each parameter.</summary>
    internal void Use(ref ulong used)
    {
        foreach (var condition in conditions)
        {
            if (condition.IsTrigger)
                used |= 1ul << condition.Parameter;
        }
    }

    private AnimatorTransition Add(string parameter, int bits)
    {
        var place = layer.Machine.Find(parameter);
        var kind = layer.Machine.Parameters[place].Kind;
        if (kind == AnimatorParameterKind.Float)
            throw new ArgumentException($"'{parameter}' is a float: transitions depend on bools, triggers and ints only.", nameof(parameter));

        conditions.Add(new(place, bits, kind == AnimatorParameterKind.Trigger));
        UsesTrigger |= kind == AnimatorParameterKind.Trigger;
        return this;
    }

    private readonly record struct Condition(int Parameter, int Bits, bool IsTrigger);
}
