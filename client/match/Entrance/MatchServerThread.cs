using Borvane.Game.Core;
using Borvane.Game.Match;

namespace Borvane.Client.Match.Entrance;

/// <summary>Runs the match server on a thread of the game, so that a debugger stops both.</summary>
public sealed class MatchServerThread : IOwnMatchServer
{
    public const string Option = "--one-process";

    private const int MillisecondsToEnd = 2000;

    private readonly ClaimedPorts ports;
    private readonly World server;
    private readonly Thread thread;
    private readonly TaskCompletionSource listening = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private readonly TaskCompletionSource ended = new(TaskCreationOptions.RunContinuationsAsynchronously);

    /// <summary>Starts the server on the first free port from the given one up. Passes on its warnings and errors.</summary>
    public MatchServerThread(int firstPort, Action<string> complain)
    {
        ports = ClaimedPorts.From(firstPort);
        var game = World.Current.Options;
        server = MatchServerProgram.Begin(new WorldOptions
        {
            Arguments = ["game", LocalServer.Argument, MatchServerPortUtility.Argument, $"{Port}"],
            Content = game.Content,
            Templates = game.Templates,
            WallClock = game.WallClock,
        });
        LogFile = server.Run(() => ServiceLocator.Resolve<MatchServerPortUtility>().LogFilePath);
        server.Log.Written += line =>
        {
            if (line.Level >= LogLevel.Warning)
                complain($"{line.Level} {line.Source}: {line.Text}");
            else if (line.Text == LocalServer.Listening)
                listening.TrySetResult();
        };
        thread = new Thread(Serve) { IsBackground = true, Name = "match server" };
        thread.Start();
    }

    public int Port => ports.First;

    public string LogFile { get; }

    public Task Listening => listening.Task;

    public Task Ended => ended.Task;

    public void Dispose()
    {
        server.Post(server.Quit);
        thread.Join(MillisecondsToEnd);
        ports.Dispose();
    }

    private void Serve()
    {
        using (server)
            ProgramLoop.Turn(server);

        listening.TrySetException(new InvalidOperationException("The match server did not start."));
        ended.SetResult();
    }
}
