using Borvane.Engine;

namespace Borvane.Tests.Engine;

public sealed class ObjectPoolTests
{
    private readonly List<string> steps = [];
    private readonly ObjectPool<string> pool;
    private int made;

    public ObjectPoolTests() => pool = new(
        () => $"item {++made}",
        item => steps.Add($"get {item}"),
        item => steps.Add($"release {item}"),
        item => steps.Add($"destroy {item}"),
        maxSize: 2);

    [Fact]
    public void A_pool_reuses_the_last_returned_item_and_keeps_a_limited_number()
    {
        var one = pool.Get();
        var two = pool.Get();
        var three = pool.Get();
        steps.Clear();

        pool.Release(one);
        pool.Release(two);
        pool.Release(three);

        Assert.Equal(["release item 1", "release item 2", "release item 3", "destroy item 3"], steps);
        Assert.Same(two, pool.Get());
        pool.Clear();
        Assert.Equal(["get item 2", "destroy item 1"], steps[^2..]);
        Assert.Equal("item 4", pool.Get());
    }

    [Fact]
    public void Releasing_an_item_twice_is_an_error_that_changes_nothing()
    {
        var item = pool.Get();
        pool.Release(item);

        Assert.Throws<InvalidOperationException>(() => pool.Release(item));

        Assert.Equal(["get item 1", "release item 1"], steps);
        Assert.Equal(1, pool.CountIdle);
    }

    [Fact]
    public void A_handle_returns_its_item_once()
    {
        var handle = pool.Get(out var first);
        handle.Dispose();
        var second = pool.Get();
        handle.Dispose();

        Assert.Same(first, second);
        Assert.Equal(0, pool.CountIdle);
    }
}
