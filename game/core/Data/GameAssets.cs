using System.Reflection;

namespace Borvane.Game.Core;

/// <summary>Reads the game's content.</summary>
public static class GameAssets
{
    /// <summary>The folder with content that only clients need. The match server doesn't read it.</summary>
    private const string ClientFolder = "client";

    /// <summary>Reads the content for a match server.</summary>
    public static AssetCatalogue Read() => Read([], except: ClientFolder);

    /// <summary>Reads the content for a client, whose assembly contains asset classes that the server lacks.</summary>
    public static AssetCatalogue Read(Assembly client) => Read([client]);

    private static AssetCatalogue Read(Assembly[] more, params string[] except) => new(
        new AssetTypes([typeof(DataAsset).Assembly, typeof(ServiceLocator).Assembly, typeof(GameAssets).Assembly, .. more]),
        ContentFile.In(ContentFile.FindFolder(), except));
}
