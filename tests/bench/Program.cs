using Borvane.Bench;

// What can be measured, and by whom. Each prints "name value" lines.
var benches = new Dictionary<string, Action[]>
{
    ["world"] = [QueryBench.Run],
};

if (args.Length != 1 || !benches.TryGetValue(args[0], out var parts))
{
    Console.Error.WriteLine($"Say what to measure: {string.Join(", ", benches.Keys)}");
    return 1;
}

foreach (var part in parts)
    part();

return 0;
