using System.Diagnostics;
using Borvane.Client.Av;
using Borvane.Client.Flow;
using Borvane.Client.Match.Entrance;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Desktop;
using Borvane.Engine;
using Borvane.Game.Core;
using Borvane.Game.Match;
using Borvane.Game.Match.Maps;
using Borvane.Sounds;
using CLI;

try
{
    int exitCode;
    do
        exitCode = Play(args);
    while (exitCode == Relaunch.ExitCode);

    return exitCode;
}
catch (Exception error) when (error is ContentException or WindowException or ArgumentException or DirectoryNotFoundException or DllNotFoundException)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}

static int Play(string[] args)
{
    // The world is created on another thread while the window opens, which has to happen on the main thread.
    var making = Task.Run(MakeWorld);
    var window = new GameWindow(making.GetAwaiter().GetResult);
    using var world = making.Result;
    using var signals = new EndSignals(world);
    using var speakers = args.Contains(ClientAudio.SilentOption) ? null : new SoundDevice(world);
    using (window)
    {
        if (args.Contains(FirstPicture.Option))
            window.Drawn += () => FirstPicture.Report(world);

        window.Run();
    }

    return world.ExitCode;
}

static World MakeWorld()
{
    var dataFolder = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Borvane");
    var options = new WorldOptions
    {
        Arguments = Environment.GetCommandLineArgs(),
        HasGraphics = true,
        DataFolder = dataFolder,
        Content = GameAssets.Read(typeof(ClientScenes).Assembly),
        Scenes = ClientScenes.All,
        Templates = ClientScenes.Templates,
        Sounds = SoundBook.All,
        WallClock = TimeProvider.System,
        OpenPage = address => Process.Start(new ProcessStartInfo(address) { UseShellExecute = true }),
        LogToConsole = true,
    };
    var world = new World(options);
    try
    {
        world.Run(() => Begin(world));
    }
    catch
    {
        // Errors in the content explain more than the exception that they caused.
        CheckContent(options);
        throw;
    }

    _ = Task.Run(() => CheckMeanwhile(world));
    return world;
}

static void Begin(World world)
{
    CommandLineHelper.RefuseUnknown(
        [.. ConnectionOptions.Known, .. AutorunManager.Known, ClientScenes.Option, FirstPicture.Option, ClientAudio.SilentOption, MatchServerThread.Option]);
    AutorunManager.RefuseUnknownMode();
    ClientScenes.ReadOpened();
    MapScene.DrawAhead(world, MatchScenes.Map);
    world.Log.AlsoTo(Path.Combine(world.Options.DataFolder!, "client.log"));
    MixedServiceBootStrap.Init();
    ProfileLoader.Init();
    ClientModelServiceBootStrap.Initialize();
    ConnectionOptions.Read().Apply();
    world.Scenes.Load(MatchScenes.First);
}

// Runs in the background, as the content of a released game is valid.
static void CheckMeanwhile(World game)
{
    try
    {
        CheckContent(game.Options);
    }
    catch (ContentException error)
    {
        game.Post(() =>
        {
            game.Log.Error(error.Message);
            game.Quit(exitCode: 1);
        });
    }
}

static void CheckContent(WorldOptions options)
{
    using var world = new World(options with { DataFolder = null, LogToConsole = false });
    ContentReport.ThrowIfFaulty(world);
}
