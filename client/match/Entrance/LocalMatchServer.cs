using System.Diagnostics;
using Borvane.Game.Core;
using Borvane.Game.Match;

namespace Borvane.Client.Match.Entrance;

/// <summary>Runs a match server in its own process on this machine. It ends with the game, even if the game is killed.</summary>
public sealed class LocalMatchServer : IOwnMatchServer
{
    private const string Program = "borvane-server";
    private const int MillisecondsToEnd = 2000;
    private static readonly string Folder = Path.GetTempPath();

    private readonly ClaimedPorts ports;
    private readonly Process process;
    private readonly StreamWriter input;

    /// <summary>Starts a server on the first free port from the given one up. Passes on its warnings and errors.</summary>
    public LocalMatchServer(int firstPort, Action<string> complain)
    {
        ports = ClaimedPorts.From(firstPort);
        process = Process.Start(Describe(Port))!;
        input = process.StandardInput;
        Listening = WaitUntilItListens(PassOnTroubles(complain));
        Ended = WaitUntilItEnds();
    }

    public int Port => ports.First;

    public string LogFile => Path.Combine(Folder, MatchServerPortUtility.LogFileOf(Port));

    public Task Listening { get; }

    public Task Ended { get; }

    public void Dispose()
    {
        input.Close();
        // A server that is still starting may hang and has no players yet, so it is killed at once.
        if (!Ended.Wait(Listening.IsCompleted ? MillisecondsToEnd : 0))
            process.Kill();

        ports.Dispose();
    }

    private static ProcessStartInfo Describe(int port)
    {
        var program = Path.Combine(AppContext.BaseDirectory, Program);
        // A game that was started with the dotnet command has to start its server in the same way.
        var isHosted = Path.GetFileNameWithoutExtension(Environment.ProcessPath) == "dotnet";
        return new ProcessStartInfo(
            isHosted ? Environment.ProcessPath! : program,
            [.. isHosted ? [$"{program}.dll"] : Array.Empty<string>(), LocalServer.Argument, MatchServerPortUtility.Argument, $"{port}"])
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
            RedirectStandardError = true,
            CreateNoWindow = true,
            WorkingDirectory = Folder,
        };
    }

    /// <summary>Disposes the process only after its end, as a disposed one doesn't report it.</summary>
    private async Task WaitUntilItEnds()
    {
        using (process)
            await process.WaitForExitAsync().ConfigureAwait(false);
    }

    /// <summary>Returns the last line of the server's error output, once the server has ended.</summary>
    private async Task<string> PassOnTroubles(Action<string> complain)
    {
        var last = "";
        while (await process.StandardError.ReadLineAsync().ConfigureAwait(false) is { } line)
            complain(last = line);

        return last;
    }

    private async Task WaitUntilItListens(Task<string> lastWords)
    {
        var output = process.StandardOutput;
        while (await output.ReadLineAsync() is { } line)
        {
            if (!line.EndsWith(LocalServer.Listening, StringComparison.Ordinal))
                continue;

            // The server goes on logging. Its output has to be read, or the server would block.
            _ = output.BaseStream.CopyToAsync(Stream.Null);
            return;
        }

        throw new InvalidOperationException($"The match server did not start: {await lastWords}");
    }
}
