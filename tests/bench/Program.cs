using Borvane.Bench;

Bench[] benches =
[
    new BalanceBench(),
    new ContentLoadBench(),
    new CatalogueBench(),
    new LinkBench(),
    new AbilityBench(),
    new HostileBench(),
    new FloodBench(),
    new DuelBench(),
    new FightBench(),
    new HostBench(),
    new ServerBench(),
    new MatchesBench(),
    new EveningBench(),
    new QueryBench(),
    new NavigationBench(),
    new CharactersBench(),
    new FrameBench(),
    new PictureBench(),
    new SoundBench(),
    new StartBench(),
    new ScreensBench(),
];

var wanted = benches.Where(bench => args.Length > 0 && bench.Name == args[0]).ToArray();
if (wanted.Length == 0)
{
    Console.WriteLine($"./bench {string.Join(" | ", benches.Select(bench => bench.Name).Distinct())}");
    return 1;
}

// Benchmarks that share a name run together.
return wanted.Select(bench => bench.Measure(new BenchOptions(args))).ToArray().All(isWithinBudget => isWithinBudget) ? 0 : 1;
