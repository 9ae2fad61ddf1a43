using Borvane.Engine;
using Borvane.Game.Match;
using Borvane.Network;
using Borvane.Protocol.Match;
using Borvane.Protocol.Matchmaking;
using Google.Protobuf;
using MessageCase = Borvane.Protocol.Matchmaking.MatchmakingMessage.MessageOneofCase;

namespace Borvane.Tests;

/// <summary>
/// Simulates the matchmaking service: players get a match of their own at once, and friends get theirs when the host joins it.
/// </summary>
internal sealed class ScriptedMatchmaking
{
    private const string Code = "a1b2c3";
    private const uint MaxPlayers = 10;
    private const double SecondsToServer = 1;

    private readonly List<(MatchmakingConnection Connection, PlayerLoadOutData LoadOut)> friends = [];
    private readonly List<MatchmakingConnection> connections = [];
    private MatchmakingConnection? host;
    private int matches;

    public ScriptedHosting Hosting { get; } = new();

    /// <summary>The server on which all matches are played.</summary>
    public ServerAddress Server { get; set; } = new("server", WholeMatches.Port);

    public bool IsDown { get; set; }

    /// <summary>The type of requests that are never answered, or of responses that are never sent.</summary>
    public MessageCase Ignored { get; set; }

    /// <summary>Drops the connections of a player without closing them properly.</summary>
    public void Disconnect(string player)
    {
        foreach (var connection in connections.Where(connection => connection.Account?.Player == player).ToArray())
            connection.Break();
    }

    public void Add(MatchmakingConnection connection) => connections.Add(connection);

    /// <summary>Returns the response to a request of an authenticated player.</summary>
    public MatchmakingMessage? Answer(MatchmakingConnection connection, MatchmakingMessage request)
    {
        switch (request.MessageCase)
        {
            case var kind when kind == Ignored:
                return null;
            case MessageCase.StartRequest:
                BeginSoon(connection, (connection, request.StartRequest.PlayerLoadOutData));
                return new() { StartResponse = new() };
            case MessageCase.CreatePrivateMatchRequest:
                host = connection;
                friends.Clear();
                connection.Tell(new() { PrivateMatchUpdate = new() { PrivateMatchCode = Code, MaxPlayers = MaxPlayers } });
                return new() { CreatePrivateMatchResponse = new() { PrivateMatchCode = Code } };
            case MessageCase.JoinPrivateMatchRequest:
                return new() { JoinPrivateMatchResponse = Join(connection, request.JoinPrivateMatchRequest) };
            case MessageCase.CancelPrivateMatchRequest:
                Cancel();
                return null;
            default:
                return new();
        }
    }

    /// <summary>A player whose connection ends gives up the seat. A private match goes on without its host until the host cancels it.</summary>
    public void Leave(MatchmakingConnection connection)
    {
        connections.Remove(connection);
        friends.RemoveAll(friend => friend.Connection == connection);
        TellHost();
    }

    private void Cancel()
    {
        host = null;
        foreach (var friend in friends)
            friend.Connection.Tell(new() { PrivateMatchCancelled = new() { PrivateMatchCode = Code } });
    }

    private JoinPrivateMatchResponse Join(MatchmakingConnection connection, JoinPrivateMatchRequest request)
    {
        if (host is null || request.PrivateMatchCode != Code)
            return new() { Status = JoinPrivateMatchResponse.Types.Status.ErrorMatchNotFound };

        if (Ignored == MessageCase.JoinPrivateMatchResult)
        {
            connection.After(1, () => connection.Tell(new() { MatchUpdate = new() }));
            return new() { PrivateMatchCode = Code };
        }

        friends.Add((connection, request.PlayerLoadOutData));
        connection.Tell(new() { JoinPrivateMatchResult = new() { PrivateMatchCode = Code } });
        TellHost();
        if (connection == host)
        {
            host = null;
            BeginSoon(connection, [.. friends]);
        }

        return new() { PrivateMatchCode = Code };
    }

    private void TellHost() =>
        host?.Tell(new() { PrivateMatchUpdate = new() { PrivateMatchCode = Code, NumPlayers = (uint)friends.Count, MaxPlayers = MaxPlayers } });

    /// <summary>
    /// Starts a match after a delay, as a server needs a moment after its last match. Until then players only know that they have
    /// a seat.
    /// </summary>
    private void BeginSoon(MatchmakingConnection last, params (MatchmakingConnection Connection, PlayerLoadOutData LoadOut)[] players)
    {
        foreach (var (connection, _) in players)
            connection.Tell(new() { MatchAllocation = new() { NumPlayers = (uint)players.Length, MaxPlayers = MaxPlayers } });

        last.After(SecondsToServer, () => Begin(players));
    }

    private void Begin(params (MatchmakingConnection Connection, PlayerLoadOutData LoadOut)[] players)
    {
        var match = $"match-{++matches}";
        Hosting.Process!.OnStartGameSession(new GameSession { Name = match });
        var server = new MatchServerDetails { MatchId = match, Region = "local", Host = Server.Host, Port = (uint)Server.Port };
        foreach (var (connection, loadOut) in players)
        {
            Hosting.Reserve(connection.Account!.Player, loadOut);
            var seats = new MatchAllocation { MatchId = match, NumPlayers = (uint)players.Length, MaxPlayers = MaxPlayers, MatchServerDetails = server };
            connection.Tell(new() { MatchAllocation = seats });
            if (Ignored != MessageCase.MatchCreated)
                connection.Tell(new() { MatchCreated = new() { MatchId = match, MatchServerDetails = server } });
        }
    }
}

/// <summary>A client's connection to the matchmaking service.</summary>
internal sealed class MatchmakingConnection(ScriptedMatchmaking matchmaking, IReadOnlyCollection<OnlineAccount> accounts) : IWebChannel
{
    private readonly World world = World.Current;

    public event Action? Opened;

    public event Action<byte[]>? Received;

    public event Action? Closed;

    public bool IsOpen { get; private set; }

    /// <summary>Null until the client has authenticated.</summary>
    public OnlineAccount? Account { get; private set; }

    public void Open() => world.Post(() =>
    {
        IsOpen = !matchmaking.IsDown;
        if (!IsOpen)
            return;

        matchmaking.Add(this);
        Opened?.Invoke();
    });

    public void Break()
    {
        IsOpen = false;
        matchmaking.Leave(this);
        world.Post(() => Closed?.Invoke());
    }

    public void Send(byte[] frame)
    {
        if (matchmaking.IsDown)
            return;

        var request = MatchmakingMessage.Parser.ParseFrom(frame);
        var reply = request.MessageCase == MessageCase.AuthRequest ? LogIn(request.AuthRequest) : Account is null ? null : matchmaking.Answer(this, request);
        if (reply is null)
            return;

        reply.SequenceId = request.SequenceId;
        reply.IsResponse = true;
        Tell(reply);
    }

    public void After(double seconds, Action action) => world.Run(() => World.Current.After(seconds).Subscribe(_ => action()));

    public void Tell(MatchmakingMessage message) => world.Post(() => Received?.Invoke(message.ToByteArray()));

    public void Dispose()
    {
        IsOpen = false;
        Received = null;
        Closed = null;
        matchmaking.Leave(this);
    }

    private MatchmakingMessage LogIn(MatchmakingAuthRequest request)
    {
        Account = accounts.FirstOrDefault(account => account.Key == request.AuthorizationId && account.Player == request.PlayerId);
        return new() { AuthResponse = new() { IsSuccess = Account is not null } };
    }
}
