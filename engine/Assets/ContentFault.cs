namespace Borvane.Engine;

/// <summary>What is wrong in a file under content/, what to do about it, and where; line 0 is the file as a whole.</summary>
public readonly record struct ContentFault(string Text, string File, int Line)
{
    public override string ToString() => Line == 0 ? $"{Text} ({File})" : $"{Text} ({File}:{Line})";
}

/// <summary>Content that can't be used: one line for each fault.</summary>
public sealed class ContentException(params IReadOnlyList<ContentFault> faults) : Exception(string.Join('\n', faults))
{
    public IReadOnlyList<ContentFault> Faults { get; } = faults;
}
