using Borvane.Engine;
using Borvane.Game.Core;
using Borvane.Game.Match;
using CLI;
using WQZ;

var content = GameAssets.Read();
try
{
    content.ThrowIfFaulty(MatchNetwork.Templates);
}
catch (ContentException error)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}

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
    MixedServiceBootStrap.Init();
    ServiceLocator.Resolve<PlayModeModel>().PlayMode = PlayMode.ServerOnly;
    ProfileLoader.Init();
    world.Log.AlsoTo(ServiceLocator.Resolve<MatchServerPortUtility>().LogFilePath);
    if (CommandLineHelper.TryCommandLineArg(LocalServer.Argument, out _))
        LocalServer.Serve(world);

    world.Scenes.Load(MatchScenes.First);
});
ProgramLoop.Run(world);
return world.ExitCode;
