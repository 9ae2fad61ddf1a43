using Borvane.Engine;
using Borvane.Game.Core;
using Borvane.Game.Match;
using CLI;
using WQZ;
using WQZ.Utility.Logging;

try
{
    var content = GameAssets.Read();
    content.ThrowIfFaulty(MatchNetwork.Templates);
    using var world = new World(new WorldOptions
    {
        Arguments = Environment.GetCommandLineArgs(),
        Content = content,
        Scenes = MatchScenes.ForServer,
        Templates = MatchNetwork.Templates,
        WallClock = TimeProvider.System,
        LogToConsole = true,
    });
    world.Run(() =>
    {
        CommandLineHelper.RefuseUnknown("-server.port.override PORT", ServerDebugging.Argument, LocalServer.Argument);
        MixedServiceBootStrap.Init();
        ServerServiceBootStrap.Init(Environment.GetEnvironmentVariable(ServerServiceBootStrap.AdminKeyVariable));
        ProfileLoader.Init();
        world.Place(new SceneObject("log")).Add(new ServerLogger { Path = ServiceLocator.Resolve<MatchServerPortUtility>().LogFilePath });
        if (LocalServer.IsAskedFor)
            LocalServer.Serve(world);

        world.Scenes.Load(MatchScenes.First);
    });
    ProgramLoop.Run(world);
    return world.ExitCode;
}
catch (Exception error) when (error is ContentException or ArgumentException or DirectoryNotFoundException)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}
