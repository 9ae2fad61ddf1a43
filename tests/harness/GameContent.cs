using System.Reflection;
using Borvane.Engine;
using Borvane.Game.Core;

namespace Borvane.Tests;

/// <summary>The real folder content/, parsed once for all tests: <c>new WorldOptions { Content = GameContent.All }</c>.</summary>
public static class GameContent
{
    private static readonly Lazy<AssetCatalogue> ForClients = new(() => GameAssets.Read(Assembly.Load("Borvane.Client")));
    private static readonly Lazy<AssetCatalogue> ForServers = new(GameAssets.Read);

    public static AssetCatalogue All => ForClients.Value;

    /// <summary>The content as a match server reads it, without the client's classes.</summary>
    public static AssetCatalogue Server => ForServers.Value;
}
