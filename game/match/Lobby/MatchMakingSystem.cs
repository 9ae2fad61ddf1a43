using Borvane.Game.Core;

namespace Borvane.Game.Match;

/// <summary>Tells every client where the match stands.</summary>
public sealed class MatchMakingSystem : NetworkComponent
{
    private const float SendEvery = 0.1f;

    public static readonly Template Template = new("matchmaking_system", system =>
    {
        system.Add(new NetworkObject { ReturnsToPool = false });
        system.Add(new MatchMakingSystem());
    });

    private readonly SyncValue<ServerMatchState> serverMatchState = new(interval: SendEvery);
    private readonly CompositeDisposable serverDisposables = [];
    private MatchSessionModel matchSessionModel = null!;

    /// <summary>Takes the client to the match server of the profile; a host's own client to that of the profile "local".</summary>
    public static void ConnectToServer()
    {
        var playMode = ServiceLocator.Resolve<PlayModeModel>().PlayMode;
        if (playMode == PlayMode.ServerOnly)
            return;

        var server = playMode switch
        {
            PlayMode.ClientServer => ProfileLoader.GetProfile("local").MatchServer,
            PlayMode.ClientOnly => ProfileLoader.GetProfile().MatchServer,
            _ => throw new ArgumentOutOfRangeException(nameof(playMode), playMode, "No role of this kind."),
        };
        SetAddress(server.Hostname, server.Port, server.IsSecure);
        NetworkManager.Instance!.Client.Start();
    }

    public static void SetAddress(string address, int port, bool isSecure) =>
        NetworkManager.Instance!.Transports.Server = new ServerAddress(address, port, isSecure);

    protected override void Register(NetworkMembers members) => members.Add(serverMatchState);

    protected override void Created()
    {
        matchSessionModel = ServiceLocator.Resolve<MatchSessionModel>();
        serverMatchState.Changed += OnMatchStateChanged;
    }

    protected override void ServerStarted() =>
        matchSessionModel.MatchState.Listen(this, serverDisposables, state => serverMatchState.Value = state);

    protected override void ServerStopped() => serverDisposables.Clear();

    private void OnMatchStateChanged(ServerMatchState old, ServerMatchState state, bool asServer)
    {
        if (!asServer)
            matchSessionModel.MatchState.Value = state;
    }
}
