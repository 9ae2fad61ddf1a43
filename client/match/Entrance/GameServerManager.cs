using Borvane.Game.Core;
using Borvane.Game.Match;

namespace Borvane.Client.Match.Entrance;

/// <summary>Connects the client to the match server that it was given.</summary>
public interface IGameServerManager
{
    /// <summary>
    /// Names the server at the call and connects when somebody subscribes. Until that subscription ends, the flow hears how the
    /// connection fares; the stream itself gives nothing.
    /// </summary>
    IObservable<Unit> ConnectToGame(string host, int port);
}

/// <inheritdoc cref="IGameServerManager"/>
public sealed class GameServerManager(IStateEvents stateEvents) : IGameServerManager
{
    public IObservable<Unit> ConnectToGame(string host, int port)
    {
        ProfileLoader.OverrideMatchServer(host, port);
        stateEvents.NetworkState.Value = NetworkConnectionState.Connecting;
        return Observable.Create<Unit>(_ =>
        {
            var client = NetworkManager.Instance?.Client;
            client?.ConnectionStateChanged += Report;
            MatchMakingSystem.ConnectToServer();
            return Disposable.Create(() => client?.ConnectionStateChanged -= Report);
        });
    }

    private void Report(LocalConnectionState state)
    {
        if (state == LocalConnectionState.Stopped)
            stateEvents.NetworkState.Value = NetworkConnectionState.Disconnected;
        else if (state == LocalConnectionState.Started)
            stateEvents.HasLoggedInToMatch.Value = true;
    }
}
