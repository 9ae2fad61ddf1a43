using System.Reflection;

namespace Borvane.Game.Core;

/// <summary>The game's content, as its programs read it.</summary>
public static class GameAssets
{
    /// <summary>What only a player's screen needs. The match server does without.</summary>
    private const string ClientFolder = "client";

    /// <summary>What a match server reads.</summary>
    public static AssetCatalogue Read() => Read([], except: ClientFolder);

    /// <summary>What a client reads; it brings the classes that the server lacks.</summary>
    public static AssetCatalogue Read(Assembly client) => Read([client]);

    private static AssetCatalogue Read(Assembly[] more, params string[] except) => new(
        new AssetTypes([typeof(DataAsset).Assembly, typeof(ServiceLocator).Assembly, typeof(GameAssets).Assembly, .. more]),
        ContentFile.In(ContentFile.FindFolder(), except));
}
