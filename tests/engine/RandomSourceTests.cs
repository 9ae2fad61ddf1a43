using Borvane.Engine;

namespace Borvane.Tests.Engine;

public sealed class RandomSourceTests
{
    [Fact]
    public void A_seed_always_gives_the_same_numbers()
    {
        var random = new RandomSource(7);

        Assert.Equal([38, 1, 90, 58], Enumerable.Range(0, 4).Select(_ => random.Range(0, 100)));
    }

    [Fact]
    public void Random_integers_are_evenly_distributed_and_exclude_their_end()
    {
        var random = new RandomSource(1);
        var counts = new int[7];
        for (var i = 0; i < 70_000; i++)
            counts[random.Range(-3, 4) + 3]++;

        Assert.All(counts, count => Assert.InRange(count, 9_600, 10_400));
        Assert.Equal(5, random.Range(5, 5));
        Assert.InRange(random.Range(int.MinValue, int.MaxValue), int.MinValue, int.MaxValue - 1);
        Assert.Throws<ArgumentOutOfRangeException>(() => random.Range(2, 1));
    }

    [Fact]
    public void Points_fill_the_disc_evenly()
    {
        var random = new RandomSource(1);
        var inner = 0;
        for (var i = 0; i < 20_000; i++)
        {
            var length = random.InUnitDisc().Length();
            Assert.InRange(length, 0, 1.00001f);
            inner += length < 0.5f ? 1 : 0;
        }

        Assert.InRange(inner, 4_700, 5_300);
    }
}
