namespace Borvane.Game.Core;

/// <summary>Where a match server listens and writes its log.</summary>
public sealed class MatchServerPortUtility
{
    public const string Argument = "-server.port.override";

    private readonly Lock lockObj = new();

    public static string AppRootPath => Environment.CurrentDirectory;

    public string LogFilePath => Path.Combine(AppRootPath, LogFileOf(GetMatchServerPort()));

    /// <summary>The name of the log of the server on a port.</summary>
    public static string LogFileOf(int port) => $"server-{port}.log";

    /// <summary>
    /// Throws an <see cref="ArgumentException"/> if the port on the command line is out of range. The server also uses the port
    /// above it.
    /// </summary>
    public static void RefuseImpossible()
    {
        if (CommandLineHelper.TryCommandLineArg(Argument, out var value) && !(ushort.TryParse(value, out var port) && port is > 0 and < ushort.MaxValue))
            throw new ArgumentException($"{Argument} takes a port from 1 to {ushort.MaxValue - 1}, as in {Argument} 7770");
    }

    /// <summary>Returns the port from the command line, or the profile's if there is none.</summary>
    public int GetMatchServerPort()
    {
        lock (lockObj)
        {
            if (!CommandLineHelper.TryCommandLineArg(Argument, out var value) || !int.TryParse(value, out var port))
                return ProfileLoader.GetProfile().MatchServer.Port;

            World.Current.Log.Info($"Server port: CLI override to {value}");
            return port;
        }
    }
}
