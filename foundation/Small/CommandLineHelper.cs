using Borvane.Engine;

namespace CLI;

/// <summary>Reads switches of the command line: a switch and its value are two arguments.</summary>
public static class CommandLineHelper
{
    /// <summary>Whether the switch is present. Its value is the argument after it, or null when it comes last.</summary>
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

    /// <summary>
    /// Throws an <see cref="ArgumentException"/> that names the first unknown switch. Known ones are given as in a help text:
    /// "--connect HOST:PORT" has a value, "--help" has none.
    /// </summary>
    public static void RefuseUnknown(params ReadOnlySpan<string> known)
    {
        var arguments = World.Current.Options.Arguments;
        for (var i = 1; i < arguments.Count; i++)
        {
            if (!TryFind(known, arguments[i], out var hasValue))
                throw new ArgumentException($"Unknown option '{arguments[i]}'. Known options: {string.Join(", ", known)}");

            i += hasValue ? 1 : 0;
        }
    }

    private static bool TryFind(ReadOnlySpan<string> known, string name, out bool hasValue)
    {
        hasValue = false;
        foreach (var option in known)
        {
            hasValue = option.StartsWith($"{name} ", StringComparison.Ordinal);
            if (hasValue || option == name)
                return true;
        }

        return false;
    }
}
