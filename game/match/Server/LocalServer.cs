namespace Borvane.Game.Match;

/// <summary>
/// A match server that a game started for itself: only this machine reaches it, it tells on its output when it listens, and
/// it ends with its input, which the game holds open as long as it lives.
/// </summary>
public static class LocalServer
{
    public const string Argument = "-server.local";
    public const string Listening = "The match server listens.";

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

        // Nobody else is there to end a server that hangs.
        Thread.Sleep(MillisecondsToEnd);
        Environment.Exit(1);
    }
}
