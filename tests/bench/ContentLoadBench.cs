using System.Diagnostics;
using System.Reflection;
using Borvane.Engine;
using Borvane.Game.Core;

namespace Borvane.Bench;

/// <summary>
/// Measures the time that a newly started program needs to read all content and to create and check every asset.
/// </summary>
public sealed class ContentLoadBench : Bench
{
    public override string Name => "content";

    public override void Run(BenchOptions options)
    {
        var start = Stopwatch.GetTimestamp();
        var content = GameAssets.Read(Assembly.Load("Borvane.Client"));
        using var world = new World(new WorldOptions { Content = content });
        ContentReport.ThrowIfFaulty(world);
        Print("content.load_ms", Stopwatch.GetElapsedTime(start).TotalMilliseconds, atMost: 250);

        Print("content.assets", world.Assets.All<DataAsset>().Count);
    }
}
