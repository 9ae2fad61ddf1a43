using Borvane.Game.Core;

namespace Borvane.Game.Match;

/// <summary>Starts the match server and then the match. Disabled in a process that is only a client.</summary>
public sealed class ServerMatchStateBehaviour : Singleton<ServerMatchStateBehaviour>
{
    private readonly CompositeDisposable disposables = [];
    private MatchStateFactory factory = null!;
    private MatchStateMachine matchStateMachine = null!;
    private MatchMakingSystem? matchMakingSystemInstance;

    public ServerMatchConfig ServerMatchConfig { get; init; } = null!;

    protected override void Init()
    {
        base.Init();
        Log.Info("Initialize Server State");
        if (ServiceLocator.Resolve<PlayModeModel>().PlayMode == PlayMode.ClientOnly)
        {
            Object.IsActive = false;
            return;
        }

        factory = new(ServerMatchConfig);
        matchStateMachine = new(factory);

        // Players would wait for ever. Exit, so that the process is restarted.
        matchStateMachine.Failed += _ => World.Quit(exitCode: 1);
        ServiceLocator.Register(new MatchStateEvents());
        ServiceLocator.Register(matchStateMachine);
        var session = ServiceLocator.Resolve<MatchSessionModel>();
        matchStateMachine.CurrentMatchState.Listen(this, disposables, state => session.MatchState.Value = state);
    }

    protected override void Started()
    {
        var network = NetworkManager.Instance!;
        var port = ServiceLocator.Resolve<MatchServerPortUtility>().GetMatchServerPort();
        network.Server.ConnectionStateChanged += ServerManagerOnOnServerConnectionState;
        if (!network.Server.Start(port))
        {
            // A match server to which no client can connect is useless.
            World.Quit(exitCode: 1);
            return;
        }

        foreach (var transport in network.Server.Transports)
            Log.Info($"Transport {transport.TypeName} on port {transport.Port} bound to {transport.BindAddress}");

        Log.Info(LocalServer.Listening);
    }

    protected override void Destroyed()
    {
        if (IsTheOne)
        {
            if (NetworkManager.Instance is { } network)
                network.Server.ConnectionStateChanged -= ServerManagerOnOnServerConnectionState;

            matchMakingSystemInstance?.Object.Destroy();
            disposables.Dispose();
        }

        base.Destroyed();
    }

    private void ServerManagerOnOnServerConnectionState(LocalConnectionState state, int transport)
    {
        if (state != LocalConnectionState.Started)
            return;

        var network = NetworkManager.Instance!;
        network.Server.ConnectionStateChanged -= ServerManagerOnOnServerConnectionState;
        disposables.Add(matchStateMachine.Start(factory.WaitingForPlayersState()));
        var system = network.Objects.Make(MatchMakingSystem.Template);
        matchMakingSystemInstance = system.Get<MatchMakingSystem>()!;
        matchMakingSystemInstance.Initialize(ServerMatchConfig);
        network.Objects.Spawn(system);
    }
}
