namespace Borvane.Network;

/// <summary>How bad a simulated connection is. Times are in milliseconds, probabilities from 0 to 1.</summary>
public sealed record LinkConditions(
    double RoundTrip = 0,
    double Loss = 0,
    double Jitter = 0,
    double Duplicates = 0,
    int Seed = 1)
{
    public static LinkConditions Perfect { get; } = new();
}
