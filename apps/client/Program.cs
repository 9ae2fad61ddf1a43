using System.Diagnostics;
using Borvane.Client.Av;
using Borvane.Client.Flow;
using Borvane.Client.Match.Entrance;
using Borvane.Desktop;
using Borvane.Engine;
using Borvane.Game.Core;
using Borvane.Game.Match;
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
catch (Exception error) when (error is ContentException or WindowException or ArgumentException or DirectoryNotFoundException)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}

static int Play(string[] args)
{
    var content = GameAssets.Read(typeof(ClientScenes).Assembly);
    var dataFolder = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Borvane");
    using var world = new World(new WorldOptions
    {
        Arguments = Environment.GetCommandLineArgs(),
        HasGraphics = true,
        DataFolder = dataFolder,
        Content = content,
        Scenes = ClientScenes.All,
        Templates = ClientScenes.Templates,
        Sounds = SoundBook.All,
        WallClock = TimeProvider.System,
        OpenPage = address => Process.Start(new ProcessStartInfo(address) { UseShellExecute = true }),
        LogToConsole = true,
    });
    ContentReport.ThrowIfFaulty(world);
    world.Log.AlsoTo(Path.Combine(dataFolder, "client.log"));
    world.Run(() =>
    {
        CommandLineHelper.RefuseUnknown([.. RoadOptions.Known, ClientScenes.Option, FirstPicture.Option, ClientAudio.SilentOption, MatchServerThread.Option]);
        ClientScenes.ReadOpened();
        MixedServiceBootStrap.Init();
        ProfileLoader.Init();
        ClientModelServiceBootStrap.Initialize();
        RoadOptions.Read().Apply();
        world.Scenes.Load(MatchScenes.First);
    });
    using var speakers = args.Contains(ClientAudio.SilentOption) ? null : new SoundDevice(world);
    using var window = new GameWindow(world);
    if (args.Contains(FirstPicture.Option))
        window.Drawn += () => FirstPicture.Report(world);

    window.Run();
    return world.ExitCode;
}
