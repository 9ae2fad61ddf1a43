using Borvane.Game.Core;

namespace Borvane.Game.Match;

/// <summary>Starts the match server and then the match. In a process that is only a client it rests.</summary>
public sealed class ServerMatchStateBehaviour : Singleton<ServerMatchStateBehaviour>
{
    private MatchMakingSystem? matchMakingSystemInstance;

    /// <summary>Where the match is played.</summary>
    public string MatchScene { get; init; } = MatchScenes.Map;

    protected override void Init()
    {
        base.Init();
        Log.Info("Initialize Server State");
        if (ServiceLocator.Resolve<PlayModeModel>().PlayMode == PlayMode.ClientOnly)
            Object.IsActive = false;
    }

    protected override void Started()
    {
        var network = NetworkManager.Instance!;
        var port = ServiceLocator.Resolve<MatchServerPortUtility>().GetMatchServerPort();
        network.Server.ConnectionStateChanged += ServerManagerOnOnServerConnectionState;
        if (!network.Server.Start(port))
        {
            // A match server that nobody can reach is no use to anybody.
            World.Quit(exitCode: 1);
            return;
        }

        foreach (var transport in network.Server.Transports)
            Log.Info($"Transport {transport.TypeName} on port {transport.Port} bound to {transport.BindAddress}");

        Log.Info(LocalServer.Listening);
    }

    protected override void Destroyed()
    {
        if (HasInstance && Instance == this)
        {
            if (NetworkManager.Instance is { } network)
                network.Server.ConnectionStateChanged -= ServerManagerOnOnServerConnectionState;

            matchMakingSystemInstance?.Object.Destroy();
        }

        base.Destroyed();
    }

    private void ServerManagerOnOnServerConnectionState(LocalConnectionState state, int transport)
    {
        if (state != LocalConnectionState.Started)
            return;

        var network = NetworkManager.Instance!;
        network.Server.ConnectionStateChanged -= ServerManagerOnOnServerConnectionState;
        var system = network.Objects.Make(MatchMakingSystem.Template);
        matchMakingSystemInstance = system.Get<MatchMakingSystem>();
        network.Objects.Spawn(system);
        ServiceLocator.Resolve<ISceneService>()
            .LoadGlobalSceneObservable(MatchScene, ReplaceScenes.Online)
            .Listen(this, _ => ServiceLocator.Resolve<MatchSessionModel>().MatchState.Value = ServerMatchState.InGame);
    }
}
