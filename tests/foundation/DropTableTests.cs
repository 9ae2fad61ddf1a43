using Borvane.Engine;
using WQZ.Utility.DropTable;

namespace Borvane.Tests.Foundation;

public sealed class DropTableTests : IDisposable
{
    private readonly World world = new(new WorldOptions { Seed = 1 });
    private readonly Thing rifle = new();
    private readonly Thing medkit = new();
    private readonly Thing mine = new();

    public void Dispose() => world.Dispose();

    [Fact]
    public void Items_drop_in_proportion_to_their_weights()
    {
        var area = NewArea(Table((rifle, 1), (mine, 0), (medkit, 3)));

        var drawn = world.Run(() => Enumerable.Range(0, 4000).Select(_ => Draw(area)).CountBy(thing => thing!).ToDictionary());

        Assert.InRange(drawn[rifle], 900, 1100);
        Assert.False(drawn.ContainsKey(mine));
    }

    [Fact]
    public void Counts_are_drawn_by_their_own_weights()
    {
        var table = Table((rifle, 1));
        table.CountWeightEntries = [new() { Key = 1, Weight = 5 }, new() { Key = 2, Weight = 3 }, new() { Key = 3, Weight = 2 }];
        var area = NewArea(table);

        var drawn = world.Run(() => Enumerable.Range(0, 5000)
            .CountBy(_ => DropHelper.GetRandomCount(area.WeightedDropTable, area.CountDropTable))
            .ToDictionary());

        Assert.InRange(drawn[1], 2350, 2650);
        Assert.InRange(drawn[3], 900, 1100);
        Assert.Equal(0, DropHelper.GetRandomCount(area.WeightedDropTable, []));
    }

    [Fact]
    public void An_area_skips_refused_items_and_rebuilds_its_tables_each_time()
    {
        var area = NewArea(Table((rifle, 1), (medkit, 2), (new Other(), 4)));
        area.Refused = medkit;
        area.Init();

        Assert.Equal([new(rifle, 1), new(null, 5)], area.WeightedDropTable);
        Assert.False(DropHelper.GetRandomSpawn<Thing>([], out _, out _));
    }

    [Fact]
    public void Weights_are_accumulated_separately_for_each_table()
    {
        var area = NewArea(Table((rifle, 2)), Table((medkit, 1), (mine, 1)));

        Assert.Equal([new(rifle, 2), new(medkit, 1), new(mine, 2)], area.WeightedDropTable);
    }

    [Fact]
    public void Items_drop_on_the_ground_around_the_position()
    {
        var centre = new Vector3(10, 1, 10);
        world.Run(() =>
        {
            for (var i = 0; i < 100; i++)
            {
                var place = DropHelper.GetRandomPosition(5, centre);
                Assert.Equal(1, place.Y);
                Assert.InRange(Vector3.Distance(place, centre), 0, 5.0001f);
            }
        });

        Assert.Equal(centre, DropHelper.GetRandomPosition(float.NaN, centre));
        Assert.True(Vector3.Distance(new(10, 1, 12), DropHelper.GetPositionOnCircle(2, centre, MathF.PI / 2)) < 1e-5f);
    }

    [Fact]
    public void Tables_with_the_same_entries_are_equal_in_any_order()
    {
        Assert.Equal(Table((rifle, 1), (mine, float.NaN)), Table((mine, float.NaN), (rifle, 1)));
        Assert.NotEqual(Table((rifle, 1)), Table((rifle, 2)));
        Assert.Throws<ArgumentException>(() => Table((rifle, 1), (rifle, 2)).ItemWeights);
    }

    private static Thing? Draw(Area area)
    {
        Assert.True(DropHelper.GetRandomSpawn(area.WeightedDropTable, out var index, out var thing));
        Assert.Same(area.WeightedDropTable[index].DropItem, thing);
        return thing;
    }

    private static DropTable Table(params (DataAsset Item, float Weight)[] items) =>
        new() { ItemWeightEntries = [.. items.Select(item => new ItemEntry { Key = item.Item, Weight = item.Weight })] };

    private static Area NewArea(params DropTable[] tables)
    {
        var area = new Area { DropTableCollection = new() { DropTables = [.. tables] } };
        area.Init();
        return area;
    }

    private sealed class Thing : DataAsset;

    private sealed class Other : DataAsset;

    private sealed class Area : DropArea<Thing>
    {
        public Thing? Refused { get; set; }

        protected override bool CanAddItemWeightEntry(Thing? dropTableItemWeightEntryKey) =>
            dropTableItemWeightEntryKey is null || dropTableItemWeightEntryKey != Refused;
    }
}
