namespace Borvane.Game.Core;

/// <summary>
/// Whether this match server was started for debugging. It then lets players change their characters as they like.
/// </summary>
public static class ServerDebugging
{
    public const string Argument = "-server.debug";

    public static bool IsOn => CommandLineHelper.TryCommandLineArg(Argument, out _);
}
