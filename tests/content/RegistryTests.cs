using Borvane.Engine;
using Borvane.Game.Abilities;
using Borvane.Game.Core;
using WQZ;

namespace Borvane.Tests.Content;

public sealed class RegistryTests
{
    [Fact]
    public void Server_and_clients_number_assets_equally_in_any_order_of_the_files()
    {
        var types = new AssetTypes(typeof(DataAsset).Assembly, typeof(ServiceLocator).Assembly, typeof(GameAssets).Assembly);
        var backwards = new AssetCatalogue(types, ContentFile.In(ContentFile.FindFolder(), "client").Reverse());

        var onServer = Numbered(GameContent.Server);

        Assert.NotEmpty(onServer);
        Assert.Equal(onServer, Numbered(GameContent.All));
        Assert.Equal(onServer, Numbered(backwards));
    }

    private static List<string> Numbered(AssetCatalogue content)
    {
        using var world = new World(new WorldOptions { Content = content });
        var registry = world.Assets.All<NetworkedScriptableObjects>("NetworkedObject").Single();
        IReadOnlyList<DataAsset>[] lists =
            [registry.Attributes, registry.GameplayTags, registry.GameplayEffects, registry.Abilities, registry.NetworkedObjects];
        return [.. lists.SelectMany(list => list.Select((asset, place) => $"{place} {asset.GetType().Name} {asset}"))];
    }
}
