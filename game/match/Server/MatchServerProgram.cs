using Borvane.Game.Core;
using WQZ.Utility.Logging;

namespace Borvane.Game.Match;

/// <summary>The match server's program. It runs as its own process, or inside a game for debugging.</summary>
public static class MatchServerProgram
{
    /// <summary>
    /// Creates the server's world and starts loading its first scene. Throws if the content has faults that would break a match.
    /// </summary>
    public static World Begin(WorldOptions options)
    {
        var world = new World(options with { Scenes = MatchScenes.ForServer });
        try
        {
            ContentReport.ThrowIfFaulty(world);
            world.Run(() => Begin(world));
            return world;
        }
        catch
        {
            world.Dispose();
            throw;
        }
    }

    private static void Begin(World world)
    {
        CommandLineHelper.RefuseUnknown($"{MatchServerPortUtility.Argument} PORT", ServerDebugging.Argument, LocalServer.Argument);
        MatchServerPortUtility.RefuseImpossible();
        MixedServiceBootStrap.Init();
        ServerServiceBootStrap.Init(Environment.GetEnvironmentVariable(ServerServiceBootStrap.AdminKeyVariable));
        ProfileLoader.Init();
        world.Place(new SceneObject("log")).Add(new ServerLogger { Path = ServiceLocator.Resolve<MatchServerPortUtility>().LogFilePath });
        if (LocalServer.IsAskedFor)
            ServiceLocator.Register(new TransportSet { BindAddress = "127.0.0.1" });

        world.Scenes.Load(MatchScenes.First);
    }
}
