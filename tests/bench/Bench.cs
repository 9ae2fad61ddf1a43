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

    protected void Print(string figure, double value, double atMost = double.PositiveInfinity, double atLeast = double.NegativeInfinity)
    {
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{figure} {value:0.###}"));
        if (value <= atMost && value >= atLeast)
            return;

        HasFailed = true;
        Console.Error.WriteLine(string.Create(
            CultureInfo.InvariantCulture,
            $"{figure} is {value:0.###}; it must be {(value > atMost ? $"at most {atMost}" : $"at least {atLeast}")}."));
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
