using Borvane.Engine;
using Borvane.Game.Core;

namespace Borvane.Tests.Game;

public sealed class RangeDropTableTests : IDisposable
{
    private readonly World world = new(new WorldOptions { Seed = 1 });

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData(0, 0.4, 0.6)]
    [InlineData(100, 0.2, 0.3)]
    public void A_weight_override_can_result_in_no_drop(float total, double first, double second)
    {
        var slot = new RangeDropTableSlot { TotalWeightOverride = total, RangeDropTableSlotItems = [new() { Weight = 20 }, new() { Weight = 30 }] };

        var drawn = world.Run(() => Enumerable.Range(0, 20_000).Select(_ => slot.GetRandomSlotItem()).CountBy(item => item?.Weight ?? 0).ToDictionary());

        Assert.Equal(first, drawn[20] / 20_000.0, 0.02);
        Assert.Equal(second, drawn[30] / 20_000.0, 0.02);
    }

    [Fact]
    public void Odds_are_shown_for_every_entry_of_an_item()
    {
        var range = new RangeEntry { Min = 1, Max = 3 };
        var slot = new RangeDropTableSlot
        {
            TotalWeightOverride = 10,
            RangeDropTableSlotItems = [new() { Weight = 5, RangeEntry = range, DropEntries = [new() { Weight = 1 }, new() { Weight = 3 }] }],
        };
        var shown = new List<DropTableItemProbability>();

        slot.GetDropTableItemProbabilities(shown, 1);
        slot.GetDropTableItemProbabilities(shown, 1);

        Assert.Equal([0.125f, 0.375f, 0.125f, 0.375f], shown.Select(item => item.Probability));
        Assert.Same(range, shown[0].Range);
    }
}
