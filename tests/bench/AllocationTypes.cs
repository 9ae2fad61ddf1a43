using System.Diagnostics.Tracing;

namespace Borvane.Bench;

/// <summary>Counts allocations by type until it is disposed: "--types 1" shows what exceeded a budget.</summary>
internal sealed class AllocationTypes : EventListener
{
    private const long Allocations = 1;

    private readonly Dictionary<string, int> samples = [];

    public void Print()
    {
        lock (samples)
        {
            foreach (var (type, count) in samples.OrderByDescending(each => each.Value).Take(25))
                Console.Error.WriteLine($"{count,6} {type}");
        }
    }

    protected override void OnEventSourceCreated(EventSource source)
    {
        if (source.Name == "Microsoft-Windows-DotNETRuntime")
            EnableEvents(source, EventLevel.Verbose, (EventKeywords)Allocations);
    }

    protected override void OnEventWritten(EventWrittenEventArgs written)
    {
        if (written.EventName?.StartsWith("GCAllocationTick", StringComparison.Ordinal) != true || written.PayloadNames is null)
            return;

        var type = written.Payload![written.PayloadNames.IndexOf("TypeName")] as string ?? "?";
        lock (samples)
            samples[type] = samples.GetValueOrDefault(type) + 1;
    }
}
