using System.Diagnostics;
using System.Reflection;
using Borvane.Engine;
using Borvane.Game.Core;
using Borvane.Protocol.Assets;
using Google.Protobuf;

namespace Borvane.Bench;

/// <summary>
/// Measures the conversion of items to the backend's messages and back, and whether crates keep the odds that they show.
/// </summary>
public sealed class CatalogueBench : Bench
{
    private const int Openings = 100_000;

    public override string Name => "content";

    public override void Run(BenchOptions options)
    {
        var content = GameAssets.Read(Assembly.Load("Borvane.Client"));
        using var world = new World(new WorldOptions { Content = content, Seed = 1 });
        world.Run(() =>
        {
            var items = world.Assets.Get<ItemRepository>("items");
            Print("catalogue.roundtrip_us", RoundTrip(items));
            Print("crates.worst_odds_error", items.Values.OfType<RangeDropTable>().Max(OddsError), atMost: 1);
        });
    }

    private static double RoundTrip(ItemRepository items)
    {
        const int Rounds = 20;
        var start = 0L;
        for (var round = -2; round < Rounds; round++)
        {
            // Earlier rounds are for warming up.
            if (round == 0)
                start = Stopwatch.GetTimestamp();

            foreach (var item in items.Values)
                Asset.Parser.ParseFrom(item.GenerateEmbeddedAsset(1).ToByteArray()).ToInventoryItem(items).ToAsset();
        }

        return Stopwatch.GetElapsedTime(start).TotalMicroseconds / Rounds / items.Count;
    }

    /// <summary>Returns the largest difference between the shown and the actual odds of an item, in percentage points.</summary>
    private static double OddsError(RangeDropTable table)
    {
        var shown = new List<DropTableItemProbability>();
        table.GetDropTableItemProbabilities(shown, 1);
        var off = shown.GroupBy(item => item.ItemData).ToDictionary(group => group.Key, group => group.Sum(item => (double)item.Probability));
        for (var i = 0; i < Openings; i++)
        {
            foreach (var slot in table.RangeDropTableSlots)
            {
                if (slot.GetRandomSlotItem()?.GetRandomItemData() is { } item)
                    off[item] -= 1.0 / Openings;
            }
        }

        return off.Values.Max(Math.Abs) * 100;
    }
}
