namespace Borvane.Game.Core;

/// <summary>Whether this match server was started to try things out: then it lets players change their characters at will.</summary>
public static class ServerDebugging
{
    public const string Argument = "-server.debug";

    public static bool IsOn => CommandLineHelper.TryCommandLineArg(Argument, out _);
}
