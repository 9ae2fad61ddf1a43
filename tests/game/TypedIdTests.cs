using System.Text;
using Borvane.Engine;
using Borvane.Game.Core;

namespace Borvane.Tests.Game;

public sealed class TypedIdTests
{
    private static readonly AssetCatalogue Ids = new(new AssetTypes(typeof(QuestId).Assembly), new ContentFile("ids.json", () => Encoding.UTF8.GetBytes("""
        [
          { "type": "QuestId", "id": "hero" },
          { "type": "QuestId", "id": "Hero" },
          { "type": "ItemId", "id": "hero" }
        ]
        """)));

    [Theory]
    [InlineData("hero", true)]
    [InlineData("Hero", false)]
    public void Ids_of_two_worlds_are_compared_by_value(string other, bool areEqual)
    {
        using var server = new World(new WorldOptions { Content = Ids });
        using var client = new World(new WorldOptions { Content = Ids });
        var one = server.Assets.Get<QuestId>("hero");
        var two = client.Assets.Get<QuestId>(other);

        Assert.NotSame(one, two);
        Assert.Equal(areEqual, one.Equals(two));
        Assert.Equal(areEqual, new HashSet<QuestId> { one }.Contains(two));
        Assert.False(one.Equals(client.Assets.Get<ItemId>("hero")));
    }

    [Fact]
    public void Shuffling_and_picking_are_evenly_distributed()
    {
        using var world = new World(new WorldOptions { Seed = 1 });
        world.Run(() =>
        {
            var orders = Enumerable.Range(0, 6000).CountBy(_ =>
            {
                var cards = new List<int> { 1, 2, 3 };
                cards.Shuffle();
                Assert.True(cards.GetRandom(out var index, out var card));
                Assert.Equal(cards[index], card);
                return (string.Concat(cards), index);
            }).ToDictionary();

            Assert.Equal(18, orders.Count);
            Assert.All(orders.Values, count => Assert.InRange(count, 250, 420));
            Assert.False(new List<string>().GetRandom(out var none, out var nobody));
            Assert.Equal((-1, null), (none, nobody));
        });
    }
}
