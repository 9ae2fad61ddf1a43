namespace Borvane.Game.Match;

/// <summary>
/// A match server that a game has started for itself. Only this machine can connect to it. It prints a line when it listens, and
/// ends when its standard input is closed, which the game holds open for as long as it runs.
/// </summary>
public static class LocalServer
{
    public const string Argument = "-server.local";
    public const string Listening = "The match server is listening.";

    private const int MillisecondsToEnd = 5000;

    public static bool IsAskedFor => CommandLineHelper.TryCommandLineArg(Argument, out _);

    public static void EndWithInput(World world)
    {
        var input = new Thread(() => WaitForEnd(world)) { IsBackground = true, Name = "parent" };
        input.Start();
    }

    private static void WaitForEnd(World world)
    {
        using var input = Console.OpenStandardInput();
        var rubbish = new byte[64];
        while (input.Read(rubbish) > 0)
        {
        }

        world.Post(world.Quit);

        // Nothing else would end a server that hangs.
        Thread.Sleep(MillisecondsToEnd);
        Environment.Exit(1);
    }
}
