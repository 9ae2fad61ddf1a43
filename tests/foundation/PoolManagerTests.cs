using Borvane.Engine;
using WQZ.Utility.AssetSystem;
using WQZ.Utility.Pool;

namespace Borvane.Tests.Foundation;

public sealed class PoolManagerTests : IDisposable
{
    private readonly World world;
    private readonly PoolManager pools;
    private readonly List<string> lines = [];
    private int made;

    public PoolManagerTests()
    {
        var bad = new Template("bad", _ => throw new InvalidDataException("no mesh"));
        world = new World(new WorldOptions { Templates = [new("spark", Build), new("smoke", Build), new("cell", Build), new("cell_door", Build), bad] });
        world.Log.Written += line => lines.Add(line.Text);
        pools = world.Run(() => world.Place(new SceneObject("pools")).Add(new PoolManager(
        [
            new() { AssetReference = new("spark") },
            new() { AssetReference = new("smoke"), ForceLoad = true, PoolCount = 20 },
            new() { AssetReference = new("cell"), PoolGroup = PoolGroup.Group2, PoolCount = 3 },
        ])));

        void Build(SceneObject target)
        {
            made++;
            target.LocalScale = new(2);
        }
    }

    public void Dispose() => world.Dispose();

    [Fact]
    public void A_fill_creates_the_requested_objects_and_keeps_ten_of_each()
    {
        Fill(PoolGroup.Group1);

        Assert.True(pools.IsReady.Value);
        Assert.Equal(20, made);
        Assert.Equal(["smoke", "spark"], pools.Pool.Keys.Order());
        Assert.Equal(10, pools.Object.Children.Count);
        Assert.Equal(["Instantiating pool. Pool isReady: False", "Ready to instantiate", "Pool is ready"], lines);
    }

    [Fact]
    public void Numbers_given_to_a_fill_apply_to_templates_and_their_dependencies()
    {
        pools.AddPoolItem(new() { AssetReference = new("cell_door"), PoolGroup = PoolGroup.Group2, PoolCount = 2 });
        Fill(PoolGroup.Group2, new() { ["cell"] = 2 }, new() { ["cell_door"] = 4, ["spark"] = 5 });

        // 2 x 3 cells, and 4 x 2 doors for each.
        Assert.Equal(6 + 48, made);
    }

    [Fact]
    public void An_object_is_spawned_at_the_origin_of_its_parent_and_returns_once()
    {
        Fill(PoolGroup.Group1);
        world.Run(() =>
        {
            var hand = world.Place(new SceneObject("hand") { Position = new(5, 1, 0), Scale = new(3) });
            var spark = pools.SpawnWithAssetGuid("spark", hand)!;
            Assert.Equal((new Vector3(5, 1, 0), new Vector3(2), true), (spark.Position, spark.Object.LocalScale, spark.Object.IsActive));

            spark.OnRelease();
            spark.OnRelease();

            Assert.Equal((pools.Object, new Vector3(2), false), (spark.Object.Parent, spark.Object.LocalScale, spark.Object.IsActive));
            Assert.Same(spark, pools.Spawn("spark"));
            Assert.NotSame(spark, pools.Spawn("spark"));
            Assert.Null(pools.Spawn("cell"));
        });
    }

    [Fact]
    public void An_object_returned_while_its_parent_is_destroyed_survives()
    {
        Fill(PoolGroup.Group1);
        var (user, spark) = world.Run(() =>
        {
            var hand = world.Place(new SceneObject("hand"));
            var lent = pools.Spawn("spark", hand)!;
            hand.Add(new Hand(lent));
            return (hand, lent);
        });

        world.Run(user.Destroy);
        world.Step(0.1);

        Assert.Equal((true, false, false), (user.IsDestroyed, spark.IsDestroyed, spark.Object.IsDestroyed));
        Assert.Same(spark, world.Run(() => pools.Spawn("spark")));
        Assert.True(spark.Object.IsActiveInHierarchy);
    }

    [Fact]
    public void A_failed_template_is_logged_and_the_others_are_ready()
    {
        pools.AddPoolItem(new() { AssetReference = new("missing") });
        pools.AddPoolItem(new() { AssetReference = new("bad"), ForceLoad = true });
        Fill(PoolGroup.Group1);

        Assert.True(pools.IsReady.Value);
        Assert.NotNull(world.Run(() => pools.Spawn("spark")));
        Assert.Contains(lines, line => line.Contains("AssetReference missing not loaded yet."));
        Assert.Contains(lines, line => line.Contains("no mesh"));
    }

    [Fact]
    public void A_cleanup_ends_a_fill_and_destroys_all_objects_in_use()
    {
        world.Run(() =>
        {
            pools.InstantiatePool(PoolGroup.Group1);
            pools.CleanupPool();
        });
        Fill(PoolGroup.Group2);
        Assert.Equal(["cell"], pools.Pool.Keys);

        var cell = world.Run(() => pools.Spawn("cell"))!;
        world.Run(() => pools.CleanupPool());
        world.Step(0.1);

        Assert.Equal((true, false), (cell.Object.IsDestroyed, pools.IsReady.Value));
        Assert.Empty(pools.Object.Children);
        Assert.Null(world.Run(() => pools.Spawn("cell")));
        Assert.Equal("Releasing Pool. Pool isReady: False", lines[^1]);
    }

    [Fact]
    public void A_loaded_template_can_be_added_to_ready_pools()
    {
        Fill(PoolGroup.Group1);
        var hero = new PoolItem { AssetReference = new("cell") };
        world.Run(() => pools.AddLoadedPoolItem(hero));
        Assert.Equal("Unable to add unloaded asset to PoolManager's assetReferenceTable", lines[^1]);

        world.Run(() => hero.AssetReference.LoadObservable().Subscribe(_ => pools.AddLoadedPoolItem(hero)));
        world.Step(0.1);

        Assert.NotNull(world.Run(() => pools.SpawnWithAssetGuid("cell")));
    }

    private void Fill(PoolGroup group, Dictionary<string, int>? counts = null, Dictionary<string, int>? subCounts = null)
    {
        world.Run(() => pools.InstantiatePool(group, counts, subCounts));
        world.Step(0.1);
        world.Step(0.1);
    }

    private sealed class Hand(PooledSceneObject held) : Component
    {
        protected override void Destroyed() => held.OnRelease();
    }
}
