namespace Borvane.Engine;

/// <summary>One of several options, which open below it.</summary>
public sealed class Dropdown : Control
{
    private readonly ReactiveProperty<int> chosen = new(-1);

    /// <summary>What it offers.</summary>
    public IReadOnlyList<string> Options { get; set; } = [];

    /// <summary>The index of the chosen option, or -1: at once, then whenever it changes.</summary>
    public IReadOnlyReactiveProperty<int> Values => chosen;

    /// <summary>-1 for none.</summary>
    public int Chosen
    {
        get => chosen.Value;
        set => chosen.Value = value >= 0 && value < Options.Count ? value : -1;
    }
}
