using System.Reflection;
using Borvane.Engine;

namespace Borvane.Tests;

/// <summary>The real folder content/, parsed once for all tests: <c>new WorldOptions { Content = GameContent.All }</c>.</summary>
public static class GameContent
{
    private static readonly string[] ServerRooms = ["Borvane.Engine", "Borvane.Foundation", "Borvane.Game"];
    private static readonly Lazy<AssetCatalogue> Whole = new(() => Load([.. ServerRooms, "Borvane.Client"]));
    private static readonly Lazy<AssetCatalogue> ForServers = new(() => Load(ServerRooms, "client"));

    public static AssetCatalogue All => Whole.Value;

    /// <summary>What a match server reads: it knows no class of the client.</summary>
    public static AssetCatalogue Server => ForServers.Value;

    private static AssetCatalogue Load(string[] rooms, params string[] except) => new(
        new AssetTypes(rooms.Select(Assembly.Load)),
        ContentFile.In(ContentFile.FindFolder(), except));
}
