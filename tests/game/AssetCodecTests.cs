using Borvane.Engine;
using Borvane.Game.Abilities;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using Borvane.Game.Items;
using Borvane.Network;

namespace Borvane.Tests.Game;

public sealed class AssetCodecTests
{
    [Fact]
    public void An_asset_travels_as_its_place_and_one_of_another_kind_reads_as_none()
    {
        using var world = new World(new WorldOptions { Content = GameContent.Server });
        var loaded = world.Run(NetworkedScriptableObjects.TryLoadAsset);
        world.Step(0);
        Assert.True(loaded.IsCompletedSuccessfully);

        world.Run(() =>
        {
            var assets = NetworkedScriptableObjects.Instance!.NetworkedObjects;
            var place = assets.ToList().FindLastIndex(asset => asset is ProjectileData);

            Assert.Equal([0xFF, 0xFF], Write<AbstractNetworkedScriptableObject?>(null));
            Assert.Equal([0, 0], Write<AbstractNetworkedScriptableObject?>(assets[0]));
            Assert.Equal([(byte)place, (byte)(place >> 8)], Write((ProjectileData?)assets[place]));
            Assert.Same(assets[place], Read<ProjectileData?>((byte)place, (byte)(place >> 8)).Value);
            Assert.Equal((null, null), Read<CollectibleData?>((byte)place, (byte)(place >> 8)));
            Assert.NotNull(Read<ProjectileData?>(0xFF, 0x7F).Failure);
        });
    }

    [Theory]
    [InlineData(ServerMatchState.None, new byte[] { 0 })]
    [InlineData(ServerMatchState.InGame, new byte[] { 0x80, 0x02 })]
    public void A_match_state_travels_as_a_number(ServerMatchState state, byte[] bytes)
    {
        Assert.Equal(bytes, Write(state));
        Assert.Equal((state, null), Read<ServerMatchState>(bytes));
    }

    private static byte[] Write<T>(T value)
    {
        var writer = new ByteWriter();
        Codec<T>.Write(writer, value);
        return writer.Written.ToArray();
    }

    private static (T Value, string? Failure) Read<T>(params byte[] bytes)
    {
        var reader = new ByteReader();
        reader.Load(bytes);
        return (Codec<T>.Read(reader), reader.Failure);
    }
}
