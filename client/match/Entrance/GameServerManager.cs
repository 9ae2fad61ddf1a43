using Borvane.Client.Ui;
using Borvane.Game.Core;
using Borvane.Game.Match;

namespace Borvane.Client.Match.Entrance;

/// <summary>Connects the client to the match server that it was given.</summary>
public interface IGameServerManager
{
    /// <summary>
    /// Sets the server's address when called, and connects on subscription. Until that subscription ends,
    /// <see cref="IStateEvents"/> gets the state of the connection, and the stream emits texts that tell the player what prevents
    /// joining.
    /// </summary>
    /// <param name="waits">Whether to try again and again while the server plays a match.</param>
    IObservable<string> ConnectToGame(string host, int port, bool waits = false);
}

/// <inheritdoc cref="IGameServerManager"/>
public sealed class GameServerManager(IStateEvents stateEvents) : IGameServerManager
{
    public IObservable<string> ConnectToGame(string host, int port, bool waits)
    {
        ProfileLoader.OverrideMatchServer(host, port);
        stateEvents.NetworkState.Value = NetworkConnectionState.Connecting;
        return Observable.Create<string>(observer => new JoinAttempt(stateEvents, waits, observer.OnNext));
    }

    /// <summary>An attempt to join a server, with its retries.</summary>
    private sealed class JoinAttempt : IDisposable
    {
        private const double SecondsToRetry = 2;

        /// <summary>Seconds. A server that has just ended a match doesn't answer for a moment.</summary>
        private const double PatienceWithSilence = 8;

        private readonly IStateEvents stateEvents;
        private readonly bool waits;
        private readonly Action<string> tell;
        private readonly NetworkManager? network = NetworkManager.Instance;
        private readonly SerialDisposable retry = new();
        private double heardAt = World.Current.Clock.Time;
        private bool wasIn;

        public JoinAttempt(IStateEvents stateEvents, bool waits, Action<string> tell)
        {
            this.stateEvents = stateEvents;
            this.waits = waits;
            this.tell = tell;
            network?.Client.ConnectionStateChanged += Report;
            MatchMakingSystem.ConnectToServer();
        }

        public void Dispose()
        {
            network?.Client.ConnectionStateChanged -= Report;
            retry.Dispose();
        }

        private void Report(LocalConnectionState state)
        {
            switch (state)
            {
                case LocalConnectionState.Started:
                    stateEvents.HasLoggedInToMatch.Value = true;
                    break;
                case LocalConnectionState.Stopping:
                    wasIn = network!.Client.Connection is { IsAuthenticated: true };
                    break;
                case LocalConnectionState.Stopped:
                    if (!TryWait())
                        stateEvents.NetworkState.Value = NetworkConnectionState.Disconnected;

                    break;
            }
        }

        private bool TryWait()
        {
            var now = World.Current.Clock.Time;
            var isPlaying = waits && network!.Authenticator is PasswordAuthenticator { IsServerPlaying: true };
            if (isPlaying)
            {
                heardAt = now;
                tell(ScriptLocalization.match_making_next_match);
            }

            if (isPlaying || (waits && !wasIn && network!.Client.Refusal is null && now - heardAt < PatienceWithSilence))
            {
                retry.Disposable = World.Current.After(SecondsToRetry).Subscribe(_ => MatchMakingSystem.ConnectToServer());
                return true;
            }

            // An empty text replaces an earlier one, as the player no longer waits for the next match.
            tell(network!.Client.Failure ?? (wasIn ? ScriptLocalization.message_error_server_disconnected : ""));
            return false;
        }
    }
}
