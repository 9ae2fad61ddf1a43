namespace Borvane.Game.Core;

/// <summary>Starts the network's server, client or both, as the play mode says, in scenes that contain this component.</summary>
public sealed class NetworkingAutoStart : Component
{
    protected override void Started()
    {
        var playMode = ServiceLocator.Resolve<PlayModeModel>().PlayMode;
        var network = NetworkManager.Instance!;
        if (playMode != PlayMode.ClientOnly && !network.IsServer)
            network.Server.Start(ServiceLocator.Resolve<MatchServerPortUtility>().GetMatchServerPort());

        if (playMode == PlayMode.ClientOnly || (playMode == PlayMode.ClientServer && !network.IsClient))
            StartClient(network);
    }

    private static void StartClient(NetworkManager network)
    {
        var events = ServiceLocator.Resolve<IStateEvents>();
        events.NetworkState.Value = NetworkConnectionState.Connecting;
        PoolManagerUtility.RefillPools(PoolConstants.IN_GAME_POOL);
        network.Client.ConnectionStateChanged += LogIn;
        network.Client.Start();

        void LogIn(LocalConnectionState state)
        {
            if (state != LocalConnectionState.Started)
                return;

            events.HasLoggedInToMatch.Value = true;
            network.Client.ConnectionStateChanged -= LogIn;
        }
    }
}
