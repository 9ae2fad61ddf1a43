namespace Borvane.Client.Services;

/// <summary>Options for a client that plays by itself, from the command line or from environment variables.</summary>
public static class AutorunManager
{
    /// <summary>The options, as <see cref="CommandLineHelper.RefuseUnknown"/> takes them.</summary>
    public static readonly string[] Known = [$"-auto {AUTO_PUBLIC_MATCH}", $"-auto {AUTO_PRIVATE_MATCH}", "-matchcode CODE"];

    public const string AUTO_PRIVATE_MATCH = "auto_private_match";
    public const string AUTO_PUBLIC_MATCH = "auto_public_match";
    public const string AUTO_MATCH_KEY = "auto_match_key";

    /// <summary>Throws an <see cref="ArgumentException"/> that names the modes if the command line has an unknown one.</summary>
    public static void RefuseUnknownMode()
    {
        if (CommandLineHelper.TryCommandLineArg("-auto", out var mode)
            && mode?.ToLowerInvariant() is not (null or AUTO_PUBLIC_MATCH or AUTO_PRIVATE_MATCH))
            throw new ArgumentException($"-auto takes {AUTO_PUBLIC_MATCH} or {AUTO_PRIVATE_MATCH}");
    }

    public static bool IsAutoEnabled(string mode) =>
        CommandLineHelper.TryCommandLineArg("-auto", out var value) && Means(value, mode) || Means(Environment.GetEnvironmentVariable("auto"), mode);

    /// <summary>The code of the private match to join; null to join any match.</summary>
    public static string? GetMatchCode() =>
        CommandLineHelper.TryCommandLineArg("-matchcode", out var code) ? code : Environment.GetEnvironmentVariable(AUTO_MATCH_KEY)?.ToLowerInvariant();

    private static bool Means(string? value, string mode) => value?.ToLowerInvariant() == mode;
}
