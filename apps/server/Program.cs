using Borvane.Engine;
using Borvane.Game.Core;
using Borvane.Game.Match;

try
{
    var content = GameAssets.Read();
    using var world = MatchServerProgram.Begin(new WorldOptions
    {
        Arguments = Environment.GetCommandLineArgs(),
        Content = content,
        Templates = MatchNetwork.Templates,
        WallClock = TimeProvider.System,
        LogToConsole = true,
    });
    if (world.Run(() => LocalServer.IsAskedFor))
        LocalServer.EndWithInput(world);

    ProgramLoop.Run(world);
    world.Log.Info("The server is stopping.");
    return world.ExitCode;
}
catch (Exception error) when (error is ContentException or ArgumentException or DirectoryNotFoundException)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}
