using WQZ.Utility.SerializableCollections;

namespace Borvane.Tests.Foundation;

public sealed class SerializableLookupTests
{
    private readonly Drops drops = new();

    [Fact]
    public void One_key_holds_many_elements_in_order()
    {
        drops.Add("crate", 1);
        drops.Add("barrel", 2);
        drops.Add("crate", 3);

        Assert.Equal([1, 3], drops["crate"]);
        Assert.Empty(drops["tree"]);
        Assert.True(drops.TryGetValue("crate", out var newest));
        Assert.Equal(3, newest);
        Assert.Equal(["crate 1 3", "barrel 2"], drops.Select(group => $"{group.Key} {string.Join(' ', group)}"));
        Assert.Equal(3, drops.Count);
    }

    [Fact]
    public void Elements_stay_with_their_keys_through_growth_and_trimming()
    {
        for (var i = 0; i < 100; i++)
            drops.Add($"{i % 7}", i);

        drops.TrimExcess();
        drops.Add("3", 100);

        Assert.Equal(Enumerable.Range(0, 101).Where(i => i % 7 == 3 || i == 100), drops["3"]);
        Assert.Equal(["0", "1", "2", "3", "4", "5", "6"], drops.Select(group => group.Key));
    }

    [Fact]
    public void Elements_read_before_a_change_can_not_be_enumerated_after_it()
    {
        drops.Add("crate", 1);
        var before = drops["crate"];
        var none = drops["tree"];

        drops.Add("barrel", 2);

        Assert.Equal("InvalidOperation_EnumFailedVersion", Assert.Throws<InvalidOperationException>(() => before.Contains(1)).Message);
        Assert.Throws<InvalidOperationException>(() => none.CopyTo([], 0));
        Assert.Empty(none);
    }

    [Fact]
    public void Tuples_are_equal_if_their_items_are()
    {
        Assert.True(new Two(1, "a").Equals(new Two(1, "a")));
        Assert.False(new Two(1, "a").Equals(new Two(1, null)));
        Assert.Equal("(1, )", new Two(1, null).ToString());
        Assert.Equal(1 * 33, new Two(1, null).GetHashCode());
        Assert.Equal((1 * 33 ^ 2) * 33 ^ (3 * 33 ^ 4), new Four(1, 2, 3, 4).GetHashCode());
    }

    private sealed class Drops : SerializableLookup<string, int>;

    private sealed class Two(int item1, string? item2) : SerializableTuple<int, string?>(item1, item2);

    private sealed class Four(int item1, int item2, int item3, int item4) : SerializableTuple<int, int, int, int>(item1, item2, item3, item4);
}
