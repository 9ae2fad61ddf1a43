using System.Globalization;

namespace Borvane.Bench;

/// <summary>A benchmark. It prints its results as "name value" lines.</summary>
public abstract class Bench
{
    /// <summary>The argument of ./bench that selects it.</summary>
    public abstract string Name { get; }

    /// <summary>Whether a result exceeded its budget.</summary>
    protected bool HasFailed { get; private set; }

    public abstract void Run(BenchOptions options);

    /// <summary>Runs the benchmark and returns whether all results are within their budgets.</summary>
    public bool Measure(BenchOptions options)
    {
        Run(options);
        return !HasFailed;
    }

    /// <summary>
    /// Moves all objects to the oldest generation, as in a program that has run for a while, so that only new objects affect the
    /// collections from here on.
    /// </summary>
    protected static void Settle()
    {
        GC.Collect();
        GC.Collect();
    }

    /// <param name="margin">How much the true value may differ from the measured one. The limits include it.</param>
    protected void Print(
        string figure, double value, double atMost = double.PositiveInfinity, double atLeast = double.NegativeInfinity, double margin = 0)
    {
        var text = string.Create(CultureInfo.InvariantCulture, $"{value:0.###}{(margin > 0 ? $" ±{margin:0.###}" : "")}");
        Console.WriteLine($"{figure} {text}");
        if (value + margin <= atMost && value - margin >= atLeast)
            return;

        HasFailed = true;
        var (side, limit) = value + margin > atMost ? ("at most", atMost) : ("at least", atLeast);
        var included = margin > 0 ? ", including the margin" : "";
        Console.Error.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{figure} is {text}; it must be {side} {limit}{included}."));
    }
}

/// <summary>The options of the command line, such as "--loss 5".</summary>
public sealed class BenchOptions(string[] arguments)
{
    public double Get(string name, double fallback)
    {
        var index = Array.IndexOf(arguments, "--" + name);
        return index >= 0 && index + 1 < arguments.Length ? double.Parse(arguments[index + 1], CultureInfo.InvariantCulture) : fallback;
    }
}
