namespace Borvane.Game.Core;

/// <summary>Where a match server listens and writes its log.</summary>
public sealed class MatchServerPortUtility
{
    private readonly Lock lockObj = new();

    public static string AppRootPath => Environment.CurrentDirectory;

    public string LogFilePath => Path.Combine(AppRootPath, LogFileOf(GetMatchServerPort()));

    /// <summary>The name of the log of the server on a port.</summary>
    public static string LogFileOf(int port) => $"server-{port}.log";

    /// <summary>The command line's port, else the profile's.</summary>
    public int GetMatchServerPort()
    {
        lock (lockObj)
        {
            if (!CommandLineHelper.TryCommandLineArg("-server.port.override", out var value) || !int.TryParse(value, out var port))
                return ProfileLoader.GetProfile().MatchServer.Port;

            World.Current.Log.Info($"Server port: CLI override to {value}");
            return port;
        }
    }
}
