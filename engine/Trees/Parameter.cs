using System.Runtime.CompilerServices;

namespace Borvane.Engine;

/// <summary>
/// A parameter of a behaviour tree's node: a value, or "$name" for a variable that another node has saved or a property of the
/// agent.
/// </summary>
public abstract class Parameter
{
    /// <summary>The name of the variable without its dollar sign; null for a value.</summary>
    public string? Variable { get; internal set; }

    internal abstract Type ValueType { get; }

    /// <summary>Whether it has to be a variable.</summary>
    internal virtual bool IsVariable => ValueType.IsAssignableTo(typeof(Component));

    internal abstract void Set(object value);

    internal abstract Parameter BindTo(Blackboard blackboard);
}

/// <inheritdoc/>
public class Parameter<T> : Parameter
{
    private T own = default!;
    private Func<T>? read;

    public T Value => read is null ? own : read();

    internal override Type ValueType => typeof(T);

    public static implicit operator Parameter<T>(T value) => new() { own = value };

    internal override void Set(object value) => own = (T)value;

    internal override Parameter BindTo(Blackboard blackboard)
    {
        if (Variable is null)
            return this;

        var bound = (Parameter<T>)MemberwiseClone();
        bound.read = blackboard.PropertyOf<T>(Variable);
        if (bound.read is null)
            bound.Take(blackboard);

        return bound;
    }

    /// <summary>All reference types share one type of cell, so that a node can read a variable as its base class.</summary>
    private protected virtual void Take(Blackboard blackboard)
    {
        if (typeof(T).IsValueType)
        {
            var cell = blackboard.CellOf<T>(Variable!);
            read = () => cell.Value!;
            return;
        }

        var reference = blackboard.CellOf<object?>(Variable!);
        read = () => (T)reference.Value!;
    }
}

/// <summary>The name under which a node saves what it found.</summary>
public sealed class Output<T> : Parameter<T>
{
    private StrongBox<T>? value;
    private StrongBox<object?>? reference;

    internal override bool IsVariable => true;

    public void Save(T found)
    {
        if (value is not null)
            value.Value = found;
        else
            reference?.Value = found;
    }

    private protected override void Take(Blackboard blackboard)
    {
        base.Take(blackboard);
        if (typeof(T).IsValueType)
            value = blackboard.CellOf<T>(Variable!);
        else
            reference = blackboard.CellOf<object?>(Variable!);
    }
}

/// <summary>The variables that the nodes of one running tree share.</summary>
internal sealed class Blackboard(Component agent)
{
    private readonly Dictionary<string, IStrongBox> cells = [];

    public Component Agent => agent;

    public StrongBox<T> CellOf<T>(string name)
    {
        if (!cells.TryGetValue(name, out var cell))
            cells[name] = cell = new StrongBox<T>();

        return (StrongBox<T>)cell;
    }

    public Func<T>? PropertyOf<T>(string name) =>
        agent.GetType().GetProperty(name)?.GetMethod is { } getter ? getter.CreateDelegate<Func<T>>(agent) : null;

    /// <summary>Clears all references, so that no object is remembered beyond a run.</summary>
    public void Clear()
    {
        foreach (var cell in cells.Values)
        {
            if (cell is StrongBox<object?> reference)
                reference.Value = null;
        }
    }
}
