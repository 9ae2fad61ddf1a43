namespace WQZ.Utility.TechDebt;

/// <summary>How much something presses.</summary>
public enum Priorities
{
    Low = 0,
    Medium = 1,
    High = 2,
}

/// <summary>Notes what should be made better here, and how many hours that takes.</summary>
[AttributeUsage(
    AttributeTargets.Class | AttributeTargets.Struct | AttributeTargets.Constructor | AttributeTargets.Method | AttributeTargets.Interface,
    AllowMultiple = true)]
public sealed class TechDebtAttribute(string description, Priorities severity, uint hours) : Attribute
{
    public string Description { get; } = description;

    public Priorities Severity { get; } = severity;

    public uint Hours { get; } = hours;
}
