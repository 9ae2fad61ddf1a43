namespace Borvane.Engine;

/// <summary>A fault in a file under content/, with what to do about it. Line 0 means the file as a whole.</summary>
public readonly record struct ContentFault(string Text, string File, int Line)
{
    public override string ToString() => Line == 0 ? $"{Text} ({File})" : $"{Text} ({File}:{Line})";
}

/// <summary>Content that can't be used: one line for each fault.</summary>
public sealed class ContentException(params IReadOnlyList<ContentFault> faults) : Exception(string.Join('\n', faults))
{
    public IReadOnlyList<ContentFault> Faults { get; } = faults;
}
