using System.Globalization;

namespace Borvane.Bench;

/// <summary>Something that is measured. Its figures go out as "name value" lines.</summary>
public abstract class Bench
{
    /// <summary>What follows ./bench.</summary>
    public abstract string Name { get; }

    /// <summary>Whether a figure broke its budget.</summary>
    protected bool HasFailed { get; private set; }

    public abstract void Run(BenchOptions options);

    /// <summary>Measures and says whether every budget held.</summary>
    public bool Measure(BenchOptions options)
    {
        Run(options);
        return !HasFailed;
    }

    /// <summary>Makes all objects old, as they are in a program that has run for a while: what is made from here on is judged alone.</summary>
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

/// <summary>What stands behind the name on the command line: "--loss 5".</summary>
public sealed class BenchOptions(string[] arguments)
{
    public double Get(string name, double fallback)
    {
        var index = Array.IndexOf(arguments, "--" + name);
        return index >= 0 && index + 1 < arguments.Length ? double.Parse(arguments[index + 1], CultureInfo.InvariantCulture) : fallback;
    }
}
