using Borvane.Game.Core;

namespace Borvane.Game.Match;

/// <summary>Sends the state of the match and the number of players in the lobby to every client.</summary>
public sealed class MatchMakingSystem : NetworkComponent
{
    private const float SendEvery = 0.1f;

    public static readonly Template Template = new("matchmaking_system", system =>
    {
        system.OutlivesScene = true;
        system.Add(new NetworkObject { ReturnsToPool = false });
        system.Add(new MatchMakingSystem());
    });

    private readonly SyncValue<byte> matchMakingCountdownSeconds = new(interval: SendEvery);
    private readonly SyncValue<byte> playersMatched = new(interval: SendEvery);
    private readonly SyncValue<byte> maxPlayer = new(interval: SendEvery);
    private readonly SyncValue<ServerMatchState> serverMatchState = new(interval: SendEvery);
    private readonly SyncValue<byte> peopleMatched = new(interval: SendEvery);
    private readonly CompositeDisposable serverDisposables = [];
    private MatchMakingModel matchMakingModel = null!;
    private MatchSessionModel matchSessionModel = null!;
    private LobbyFill? fill;

    public int FakePlayerCount => fill?.FakePlayers ?? 0;

    public int PlayerMatchedCount => playersMatched.Value;

    /// <summary>Adds a bot to the lobby. Server only.</summary>
    public static void SpawnBot(Template template)
    {
        var objects = NetworkManager.Instance!.Objects;
        var bot = objects.Make(template);
        bot.Get<MatchMakingPlayerEntity>()!.IsBot = true;
        objects.Spawn(bot);
    }

    /// <summary>Connects the client to the match server of the profile. A host's own client uses the profile "local".</summary>
    public static void ConnectToServer()
    {
        var playMode = ServiceLocator.Resolve<PlayModeModel>().PlayMode;
        if (playMode == PlayMode.ServerOnly)
            return;

        var server = playMode switch
        {
            PlayMode.ClientServer => ProfileLoader.GetProfile("local").MatchServer,
            PlayMode.ClientOnly => ProfileLoader.GetProfile().MatchServer,
            _ => throw new ArgumentOutOfRangeException(nameof(playMode), playMode, "Unknown play mode."),
        };
        SetAddress(server.Hostname, server.Port, server.IsSecure);
        NetworkManager.Instance!.Client.Start();
    }

    public static void SetAddress(string address, int port, bool isSecure) =>
        NetworkManager.Instance!.Transports.Server = new ServerAddress(address, port, isSecure);

    public void Initialize(ServerMatchConfig serverConfig) => fill = new(serverConfig, World.Random);

    protected override void Register(NetworkMembers members) =>
        members.Add(matchMakingCountdownSeconds, playersMatched, maxPlayer, serverMatchState, peopleMatched);

    protected override void Created()
    {
        matchMakingModel = ServiceLocator.Resolve<MatchMakingModel>();
        matchSessionModel = ServiceLocator.Resolve<MatchSessionModel>();
        Mirror(matchMakingCountdownSeconds, seconds => matchMakingModel.UpdateMatchMakingCountdown(seconds));
        Mirror(playersMatched, count => matchMakingModel.UpdatePlayersMatched(count));
        Mirror(peopleMatched, count => matchMakingModel.UpdatePeopleMatched(count));
        Mirror(maxPlayer, count => matchMakingModel.UpdateMaxPlayer(count));
        Mirror(serverMatchState, state => matchSessionModel.MatchState.Value = state);
    }

    protected override void ServerStarted()
    {
        matchMakingModel.MatchMakingCountdown.Listen(this, serverDisposables, seconds => matchMakingCountdownSeconds.Value = (byte)seconds);
        matchSessionModel.MatchState.Listen(this, serverDisposables, state => serverMatchState.Value = state);
    }

    protected override void ServerStopped()
    {
        serverDisposables.Clear();
        fill = null;
    }

    protected override void Update()
    {
        var countdown = matchMakingModel.MatchMakingCountdown.Value;
        if (!IsServer || fill is null || (countdown < 1 && serverMatchState.Value != ServerMatchState.MatchFound))
            return;

        maxPlayer.Value = (byte)matchSessionModel.MaxPlayerInMatch.Value;
        peopleMatched.Value = (byte)matchMakingModel.ConnectedPlayers.Count(player => !player.IsBot);
        playersMatched.Value = (byte)fill.Count(countdown, matchMakingModel.ConnectedPlayers.Count, maxPlayer.Value, playersMatched.Value);
    }

    /// <summary>Copies a value from the server into the client's models.</summary>
    private static void Mirror<T>(SyncValue<T> value, Action<T> apply) => value.Changed += (_, present, asServer) =>
    {
        if (!asServer)
            apply(present);
    };
}
