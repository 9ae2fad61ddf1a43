using Borvane.Client.Flow;
using Borvane.Game.Core;
using Borvane.Game.Match;

namespace Borvane.Client.Match.Entrance;

/// <summary>
/// Takes the player into a match with the hero of his choice: on the server that the command line names, else on one of this
/// machine's own. Says why a match never began or was lost, and goes again when asked.
/// </summary>
public sealed class MatchEntrance : Component
{
    private readonly SerialDisposable connection = new();
    private IStateEvents stateEvents = null!;
    private SceneObject? network;
    private IOwnMatchServer? localServer;

    /// <summary>From the choice of a hero until the match was left.</summary>
    public bool IsUnderWay { get; private set; }

    public bool IsAwaitingChoice => !IsUnderWay && Get<RetryNotice>()!.Text is null;

    private static bool HasPlace => ServiceLocator.Resolve<MatchSessionModel>().ResultPosition.Value > 0;

    protected override void Started()
    {
        stateEvents = ServiceLocator.Resolve<IStateEvents>();
        stateEvents.NetworkState.Listen(this, state =>
        {
            if (state == NetworkConnectionState.Disconnected)
                Leave(HasPlace ? null : NameTheReason());
        });
        Get<RetryNotice>()!.Retried += Enter;
        if (ServiceLocator.Resolve<PlayerLoadOutSelectionModel>().SelectedHeroAssetId.Value is not null)
            Enter();
    }

    protected override void Destroyed()
    {
        Disconnect();
        EndServer();
    }

    /// <summary>The player has seen enough of this match.</summary>
    public void Leave() => Leave(null);

    public async void Enter()
    {
        IsUnderWay = true;
        try
        {
            // Two games on one machine are two players.
            ServiceLocator.Resolve<MatchSessionModel>().PlayerId.Value = $"{Guid.NewGuid()}";
            PoolManagerUtility.RefillPools(PoolConstants.IN_GAME_POOL);
            network = World.Place(MatchNetwork.Make());
            var (host, port, _) = ServiceLocator.Resolve<RoadOptions>().Server ?? await StartServer();
            if (!IsDestroyed)
                connection.Disposable = ServiceLocator.Resolve<IGameServerManager>().ConnectToGame(host, port).Subscribe();
        }
        catch (Exception error)
        {
            Log.Exception(error, this);
            Leave(error.Message);
        }
    }

    private async Task<ServerAddress> StartServer()
    {
        if (localServer is { Ended.IsCompleted: false } running)
            return new("127.0.0.1", running.Port);

        var log = Log;
        var firstPort = ProfileLoader.GetProfile().MatchServer.Port;
        void Complain(string line) => log.PassOn($"[server] {line}", isTrouble: true);
        IOwnMatchServer started = CommandLineHelper.TryCommandLineArg(MatchServerThread.Option, out _)
            ? new MatchServerThread(firstPort, Complain)
            : new LocalMatchServer(firstPort, Complain);
        localServer = started;
        Log.Info($"The match server keeps its log in {started.LogFile}");
        await started.Listening;
        EndWith(started);
        return new("127.0.0.1", started.Port);
    }

    /// <summary>A server that was killed says no goodbye, and its player would wait for it in vain.</summary>
    private async void EndWith(IOwnMatchServer started)
    {
        await started.Ended;
        if (!IsDestroyed && localServer == started)
            NetworkManager.Instance?.Client.Stop();
    }

    private string NameTheReason() =>
        NetworkManager.Instance?.Client.Refusal
        ?? World.Translations[World.Scenes.IsLoaded(MatchScenes.Map) ? "message_error_server_disconnected" : "ui_popup_failed_matchmaking_body"];

    private void Disconnect()
    {
        connection.Disposable = null;
        NetworkManager.Instance?.Client.Stop();
        network?.Destroy();
        network = null;
    }

    private void EndServer()
    {
        var ended = localServer;
        localServer = null;
        ended?.Dispose();
    }

    /// <summary>Ends the match on this side, so that the next one finds nothing of it.</summary>
    private void Leave(string? why)
    {
        // One that still plays, or was lost, would let nobody in.
        var isOver = ServiceLocator.Resolve<MatchSessionModel>().MatchState.Value is ServerMatchState.EndGame or ServerMatchState.Ended;
        Disconnect();
        if (!isOver)
            EndServer();

        IsUnderWay = false;
        if (IsDestroyed)
            return;

        ServiceLocator.Resolve<ISceneService>().UnloadScene(MatchScenes.Map).SubscribeIgnoreError();
        MixedServiceBootStrap.Reset();
        stateEvents.HasPlayerSpawned.Value = false;
        stateEvents.JoinAsSpectator.Value = false;
        stateEvents.HasLoggedInToMatch.Value = false;
        stateEvents.ServerMatchState.Value = ServerMatchState.None;
        stateEvents.NetworkState.Value = NetworkConnectionState.Start;
        Get<RetryNotice>()!.Text = why;
        if (why is not null)
            Log.Info(why, this);
    }
}
