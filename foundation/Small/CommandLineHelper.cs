using Borvane.Engine;

namespace CLI;

/// <summary>Reads switches of the command line: a switch and its value are two arguments.</summary>
public static class CommandLineHelper
{
    /// <summary>Whether the switch is there. Its value is the argument behind it, or none when it comes last.</summary>
    public static bool TryCommandLineArg(string arg, out string? value)
    {
        var arguments = World.Current.Options.Arguments;
        value = null;
        for (var i = 0; i < arguments.Count; i++)
        {
            if (arguments[i] != arg)
                continue;

            value = i + 1 < arguments.Count ? arguments[i + 1] : null;
            return true;
        }

        return false;
    }
}
