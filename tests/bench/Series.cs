namespace Borvane.Bench;

/// <summary>A series of measured values, with its median and percentiles.</summary>
public sealed class Series
{
    private readonly List<double> values = [];

    public void Add(double value) => values.Add(value);

    public double Mean => values.Count == 0 ? 0 : values.Average();

    public double Median => Percentile(50);

    public double Percentile(double share)
    {
        values.Sort();
        return values.Count == 0 ? 0 : values[Math.Min(values.Count - 1, (int)(values.Count * share / 100))];
    }
}
