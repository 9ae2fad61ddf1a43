using Borvane.Client.Match.Entrance;
using Borvane.Game.Core;

namespace Borvane.Client.Flow.Matchmaking;

/// <summary>Starts a match server for each match on this machine, one at a time. It ends when its player has left.</summary>
internal sealed class OwnMatchServers : IDisposable
{
    private readonly SerialDisposable running = new();

    /// <summary>
    /// Emits the server's address once players can connect, or fails with the reason why it can't start. Unsubscribing before that
    /// ends the server.
    /// </summary>
    public IObservable<ServerAddress> Start() => Observable.Defer(() =>
    {
        if (ServiceLocator.Resolve<ConnectionOptions>().Server is { } named)
            return Observable.Return(named);

        var log = World.Current.Log;
        void Complain(string line) => log.PassOn($"[server] {line}", isTrouble: true);
        running.Disposable = null;
        var firstPort = ProfileLoader.GetProfile().MatchServer.Port;
        IOwnMatchServer server = CommandLineHelper.TryCommandLineArg(MatchServerThread.Option, out _)
            ? new MatchServerThread(firstPort, Complain)
            : new LocalMatchServer(firstPort, Complain);
        running.Disposable = server;
        EndWith(server);
        log.Info($"The match server writes its log to {server.LogFile}");
        var isAwaited = true;
        return server.Listening.AsStream()
            .Select(_ => new ServerAddress("127.0.0.1", server.Port))
            .Do(_ => isAwaited = false)
            .Finally(() =>
            {
                if (isAwaited && running.Disposable == server)
                    End();
            });
    });

    /// <summary>Ends the server at once.</summary>
    public void End() => running.Disposable = null;

    public void Dispose() => running.Dispose();

    /// <summary>Disconnects the client when the server has ended, because a server that was killed can't do so.</summary>
    private async void EndWith(IOwnMatchServer server)
    {
        await server.Ended;
        if (running.Disposable == server)
            NetworkManager.Instance?.Client.Stop();
    }
}
