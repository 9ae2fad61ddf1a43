using Borvane.Engine;
using Borvane.Game.Abilities;
using Borvane.Game.Combat;
using Borvane.Game.Items;

namespace Borvane.Tests.Game;

public sealed class AssetCodecTests
{
    [Fact]
    public void An_asset_is_sent_as_its_index_and_one_of_another_type_reads_as_null()
    {
        using var world = new World(new WorldOptions { Content = GameContent.Server });
        var loaded = world.Run(NetworkedScriptableObjects.TryLoadAsset);
        world.Step(0);
        Assert.True(loaded.IsCompletedSuccessfully);

        world.Run(() =>
        {
            var assets = NetworkedScriptableObjects.Instance!.NetworkedObjects;
            var place = assets.ToList().FindLastIndex(asset => asset is ProjectileData);

            Assert.Equal([0xFF, 0xFF], Bytes.Of<AbstractNetworkedScriptableObject?>(null));
            Assert.Equal([0, 0], Bytes.Of<AbstractNetworkedScriptableObject?>(assets[0]));
            Assert.Equal([(byte)place, (byte)(place >> 8)], Bytes.Of((ProjectileData?)assets[place]));
            Assert.Same(assets[place], Bytes.Read<ProjectileData?>((byte)place, (byte)(place >> 8)).Value);
            Assert.Equal((null, null), Bytes.Read<CollectibleData?>((byte)place, (byte)(place >> 8)));
            Assert.NotNull(Bytes.Read<ProjectileData?>(0xFF, 0x7F).Failure);
        });
    }
}
