namespace WQZ.Utility.TechDebt;

/// <summary>How urgent something is.</summary>
public enum Priorities
{
    Low = 0,
    Medium = 1,
    High = 2,
}

/// <summary>Marks technical debt, with the estimated hours to fix it.</summary>
[AttributeUsage(
    AttributeTargets.Class | AttributeTargets.Struct | AttributeTargets.Constructor | AttributeTargets.Method | AttributeTargets.Interface,
    AllowMultiple = true)]
public sealed class TechDebtAttribute(string description, Priorities severity, uint hours) : Attribute
{
    public string Description { get; } = description;

    public Priorities Severity { get; } = severity;

    public uint Hours { get; } = hours;
}
