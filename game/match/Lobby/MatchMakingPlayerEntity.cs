using Borvane.Game.Core;
using Borvane.Protocol.Matchmaking;
using Google.Protobuf;
using PlayerProfile;

namespace Borvane.Game.Match;

/// <summary>A player in the lobby: a bot, or a client, which identifies itself through this component.</summary>
public sealed class MatchMakingPlayerEntity : NetworkComponent
{
    /// <summary>Seconds that a client has to identify itself before it is kicked. An honest one does so at once.</summary>
    private const float Patience = 10;

    public static readonly Template Template = new("matchmaking_player", player =>
    {
        player.OutlivesScene = true;
        player.Add(new NetworkObject { ReturnsToPool = false });
        player.Add(new MatchMakingPlayerEntity());
    });

    private readonly NetworkCall<string?> cmdSetPlayerId = new(CallKind.Server);
    private readonly NetworkCall<PlayerSession?> cmdSetPlayerSession = new(CallKind.Server);
    private readonly ReactiveProperty<PlayerLoadOutData?> matchMakingInitializationData = new();
    private readonly ReactiveProperty<string?> playerId = new("");
    private readonly CompositeDisposable clientDisposables = [];
    private readonly CompositeDisposable serverDisposables = [];
    private MatchMakingModel matchMakingModel = null!;
    private MatchSessionModel matchSessionModel = null!;
    private bool hasBroughtSession;
    private PlayerSession? broughtSession;

    public PlayerLoadOutData? MatchMakingInitializationData => matchMakingInitializationData.Value;

    public bool IsBot
    {
        get;
        set
        {
            field = value;
            if (value)
                matchMakingInitializationData.Value ??= new();
        }
    }

    /// <summary>Whether the player has entered the match, as a character or as a spectator.</summary>
    public bool HasEntered { get; private set; }

    public bool IsSpectator => MatchMakingInitializationData is { IsSpectator: true };

    public IReadOnlyReactiveProperty<string?> PlayerId => playerId;

    /// <summary>Whether there is no backend, so that clients bring their own seats.</summary>
    private static bool IsOffline => ProfileLoader.IsEmbedded(ServiceLocator.Resolve<global::Mixed.Profile>());

    public void CmdSetPlayerId(string? id) => cmdSetPlayerId.Send(id);

    public void CmdSetPlayerSession(PlayerSession playerSession) => cmdSetPlayerSession.Send(playerSession);

    protected override void Register(NetworkMembers members) => members.Add(cmdSetPlayerId, TakeId).Add(cmdSetPlayerSession, TakeSession);

    protected override void Created()
    {
        matchMakingModel = ServiceLocator.Resolve<MatchMakingModel>();
        matchSessionModel = ServiceLocator.Resolve<MatchSessionModel>();
    }

    protected override void ClientOwnershipChanged()
    {
        clientDisposables.Clear();
        if (!IsOwner)
            return;

        // Without a backend, the client itself has to send its load-out.
        if (IsOffline)
            CmdSetPlayerSession(new PlayerSession { PlayerId = matchSessionModel.PlayerId.Value, PlayerData = DescribeLoadOut().ToByteString().ToBase64() });

        matchSessionModel.PlayerId.Where(id => !string.IsNullOrEmpty(id)).Listen(this, clientDisposables, id =>
        {
            playerId.Value = id;
            CmdSetPlayerId(id);
        });
    }

    protected override void ClientStopped() => clientDisposables.Clear();

    protected override void ServerStarted()
    {
        matchMakingInitializationData.WhereNotNull().Take(1).Listen(this, serverDisposables, _ => matchMakingModel.ConnectedPlayers.Add(this));
        playerId.CombineLatest(matchMakingModel.PlayerSessions.Counts, (id, _) => FindSession(id)?.LoadOut)
            .WhereNotNull()
            .Take(1)
            .Listen(this, serverDisposables, loadOut =>
            {
                Owner?.IsKnown = true;
                Log.Info($"{loadOut.PlayerName} has joined: {Owner}", this);
                matchMakingInitializationData.Value = loadOut;
            });
        matchMakingInitializationData
            .CombineLatest(playerId, matchSessionModel.MatchState, matchSessionModel.ConnectionsInMatch.Counts, (_, _, _, _) => IsReady())
            .Where(isReady => isReady)
            .Take(1)
            .Listen(this, serverDisposables, _ => Enter());
        if (!IsBot)
            World.After(Patience).Listen(this, serverDisposables, _ => SendAwayIfUnknown());
    }

    protected override void ServerStopped()
    {
        serverDisposables.Clear();
        if (!IsBot && MatchMakingInitializationData is { } loadOut)
            Log.Info($"{loadOut.PlayerName} has left: {Owner}", this);

        matchMakingModel.ConnectedPlayers.Remove(this);

        // The client itself has brought this seat. It is not reserved any longer, so a bot may take it. If the player has already
        // reconnected, the list contains the seat of the new connection instead, which has to stay.
        if (broughtSession is not null && ReferenceEquals(FindSession(broughtSession.PlayerId), broughtSession))
            matchMakingModel.PlayerSessions.Remove(broughtSession);
    }

    protected override void NetworkStopped() => playerId.Value = null;

    private static PlayerLoadOutData DescribeLoadOut()
    {
        var name = ServiceLocator.TryResolve<IPlayerProfileRepository>(out var profiles) ? profiles.Profile.Value.PlayerName : Profile.GetRandomName();
        return ServiceLocator.TryResolve<PlayerLoadOutSelectionModel>(out var selection) ? selection.Describe(name) : new() { PlayerName = name };
    }

    private PlayerSession? FindSession(string? id) =>
        string.IsNullOrEmpty(id) ? null : matchMakingModel.PlayerSessions.FirstOrDefault(session => session.PlayerId == id);

    /// <summary>Checks the session id, as other clients may know the player's id.</summary>
    private bool IsOwners(PlayerLoadOutData loadOut) => IsOwnerLocal || (loadOut.SessionId.Length > 0 && loadOut.SessionId == Owner!.Name);

    private void TakeId(string? id)
    {
        if (string.IsNullOrEmpty(id) || playerId.Value == id)
            return;

        // Without a backend, the seat has already set the id of the client that brought it. It can't be used by another connection.
        if (!IsOffline && string.IsNullOrEmpty(playerId.Value) && FindSession(id)?.LoadOut is { } loadOut && IsOwners(loadOut))
            playerId.Value = id;
        else
            Network!.Server.Kick(Owner!, LogLevel.Warning, $"Kicking {Owner}: no seat is reserved for the player id that it sent");
    }

    /// <summary>
    /// Accepts the load-out that a client sends about itself, but only without a backend and only once. The hero's stats are
    /// dropped, as the server rolls them.
    /// </summary>
    private void TakeSession(PlayerSession? session)
    {
        if (session is null || hasBroughtSession || !IsOffline)
            return;

        hasBroughtSession = true;
        if (MatchMakingModel.Read(session with { PlayerSessionId = null }) is not { LoadOut: { } loadOut } read)
            return;

        // The first client that comes with a player id keeps it for this match.
        if (!IsOwners(loadOut) || (FindSession(session.PlayerId)?.LoadOut is { } known && known.SessionId != loadOut.SessionId))
        {
            Network!.Server.Kick(Owner!, LogLevel.Warning, $"Kicking {Owner}: another client already uses its player id");
            return;
        }

        // Others were faster since the client was accepted. It is refused after all, and waits for the next match.
        if (matchMakingModel.IsFull)
        {
            Network!.Server.Send(Owner!, new ResponseBroadcast(false));
            Network.Server.Kick(Owner!, LogLevel.Warning, $"Kicking {Owner}: all seats are taken");
            return;
        }

        // Without a hero it would keep its seat and never get a character.
        if (loadOut.CharacterAssetId.Length == 0 || ServiceLocator.Resolve<IItemRepository>().GetValueOrDefault(loadOut.CharacterItemId) is not CharacterItemData hero)
        {
            Network!.Server.Kick(Owner!, LogLevel.Warning, $"Kicking {Owner}: its load-out has no hero");
            return;
        }

        loadOut.CharacterDynamicData = null;
        KeepToSlots(loadOut, hero);
        broughtSession = read;
        matchMakingModel.Seat(read);
        playerId.Value = read.PlayerId;
    }

    /// <summary>Drops the perks that exceed the hero's slots: with a hundred perks a hero would be invincible.</summary>
    private static void KeepToSlots(PlayerLoadOutData loadOut, CharacterItemData hero)
    {
        var slots = hero.PerkSlotsConfig.PerkData.Count;
        while (loadOut.PerksSlotData.Count > slots)
            loadOut.PerksSlotData.RemoveAt(slots);
    }

    private void SendAwayIfUnknown()
    {
        if (MatchMakingInitializationData is null && !IsOwnerLocal)
            Network!.Server.Kick(Owner!, LogLevel.Warning, $"Kicking {Owner}: it did not identify itself in time");
    }

    private bool IsReady() => MatchMakingInitializationData is { CharacterAssetId.Length: > 0 }
        && !string.IsNullOrEmpty(playerId.Value)
        && matchSessionModel.MatchState.Value is ServerMatchState.Starting or ServerMatchState.InGame
        && Owner is { } owner
        && matchSessionModel.ConnectionsInMatch.Contains(owner);

    private void Enter()
    {
        if (matchSessionModel.MatchState.Value != ServerMatchState.Starting && !matchMakingModel.AllowSpawningAfterStart.Value)
        {
            Log.Info($"Kicking connection {Owner!.ClientId}");
            Network!.Server.Kick(Owner, LogLevel.Warning, "Player joined match too late");
            return;
        }

        HasEntered = true;

        // All clients in the match get to know this id. Without a backend, a client that knows another player's real id could
        // take that player's seat in the next lobby.
        var id = IsOffline ? $"{Guid.NewGuid()}" : playerId.Value!;
        var spawner = ServiceLocator.Resolve<BorvanePlayerSpawner>();
        if (IsSpectator)
            spawner.SpawnSpectator(Owner!, id, trackedTarget: null);
        else
            spawner.SpawnPlayer(MatchMakingInitializationData!, Owner!, id);
    }
}
