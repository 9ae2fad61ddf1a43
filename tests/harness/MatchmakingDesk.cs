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
internal sealed class MatchmakingDesk
{
    private const string Code = "a1b2c3";
    private const uint Places = 10;
    private const double SecondsToServer = 1;

    private readonly List<(MatchmakingLine Line, PlayerLoadOutData LoadOut)> friends = [];
    private readonly List<MatchmakingLine> lines = [];
    private MatchmakingLine? host;
    private int matches;

    public ScriptedHosting Hosting { get; } = new();

    /// <summary>The server on which all matches are played.</summary>
    public ServerAddress Server { get; set; } = new("server", WholeMatches.Port);

    public bool IsGone { get; set; }

    /// <summary>The type of requests that are never answered, or of responses that are never sent.</summary>
    public MessageCase Ignored { get; set; }

    /// <summary>Drops the connections of a player without closing them properly.</summary>
    public void Cut(string player)
    {
        foreach (var line in lines.Where(line => line.Account?.Player == player).ToArray())
            line.Break();
    }

    public void Welcome(MatchmakingLine line) => lines.Add(line);

    /// <summary>Returns the response to a request of an authenticated player.</summary>
    public MatchmakingMessage? Answer(MatchmakingLine line, MatchmakingMessage request)
    {
        switch (request.MessageCase)
        {
            case var kind when kind == Ignored:
                return null;
            case MessageCase.StartRequest:
                BeginSoon(line, (line, request.StartRequest.PlayerLoadOutData));
                return new() { StartResponse = new() };
            case MessageCase.CreatePrivateMatchRequest:
                host = line;
                friends.Clear();
                line.Tell(new() { PrivateMatchUpdate = new() { PrivateMatchCode = Code, MaxPlayers = Places } });
                return new() { CreatePrivateMatchResponse = new() { PrivateMatchCode = Code } };
            case MessageCase.JoinPrivateMatchRequest:
                return new() { JoinPrivateMatchResponse = Join(line, request.JoinPrivateMatchRequest) };
            case MessageCase.CancelPrivateMatchRequest:
                Cancel();
                return null;
            default:
                return new();
        }
    }

    /// <summary>A player whose connection ends gives up the seat. A private match goes on without its host until the host cancels it.</summary>
    public void Leave(MatchmakingLine line)
    {
        lines.Remove(line);
        friends.RemoveAll(friend => friend.Line == line);
        TellHost();
    }

    private void Cancel()
    {
        host = null;
        foreach (var friend in friends)
            friend.Line.Tell(new() { PrivateMatchCancelled = new() { PrivateMatchCode = Code } });
    }

    private JoinPrivateMatchResponse Join(MatchmakingLine line, JoinPrivateMatchRequest request)
    {
        if (host is null || request.PrivateMatchCode != Code)
            return new() { Status = JoinPrivateMatchResponse.Types.Status.ErrorMatchNotFound };

        if (Ignored == MessageCase.JoinPrivateMatchResult)
        {
            line.After(1, () => line.Tell(new() { MatchUpdate = new() }));
            return new() { PrivateMatchCode = Code };
        }

        friends.Add((line, request.PlayerLoadOutData));
        line.Tell(new() { JoinPrivateMatchResult = new() { PrivateMatchCode = Code } });
        TellHost();
        if (line == host)
        {
            host = null;
            BeginSoon(line, [.. friends]);
        }

        return new() { PrivateMatchCode = Code };
    }

    private void TellHost() =>
        host?.Tell(new() { PrivateMatchUpdate = new() { PrivateMatchCode = Code, NumPlayers = (uint)friends.Count, MaxPlayers = Places } });

    /// <summary>
    /// Starts a match after a delay, as a server needs a moment after its last match. Until then players only know that they have
    /// a seat.
    /// </summary>
    private void BeginSoon(MatchmakingLine last, params (MatchmakingLine Line, PlayerLoadOutData LoadOut)[] players)
    {
        foreach (var (line, _) in players)
            line.Tell(new() { MatchAllocation = new() { NumPlayers = (uint)players.Length, MaxPlayers = Places } });

        last.After(SecondsToServer, () => Begin(players));
    }

    private void Begin(params (MatchmakingLine Line, PlayerLoadOutData LoadOut)[] players)
    {
        var match = $"match-{++matches}";
        Hosting.Process!.OnStartGameSession(new GameSession { Name = match });
        var server = new MatchServerDetails { MatchId = match, Region = "local", Host = Server.Host, Port = (uint)Server.Port };
        foreach (var (line, loadOut) in players)
        {
            Hosting.Reserve(line.Account!.Player, loadOut);
            var seats = new MatchAllocation { MatchId = match, NumPlayers = (uint)players.Length, MaxPlayers = Places, MatchServerDetails = server };
            line.Tell(new() { MatchAllocation = seats });
            if (Ignored != MessageCase.MatchCreated)
                line.Tell(new() { MatchCreated = new() { MatchId = match, MatchServerDetails = server } });
        }
    }
}

/// <summary>A client's connection to the matchmaking service.</summary>
internal sealed class MatchmakingLine(MatchmakingDesk desk, IReadOnlyCollection<OnlineAccount> accounts) : IWebChannel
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
        IsOpen = !desk.IsGone;
        if (!IsOpen)
            return;

        desk.Welcome(this);
        Opened?.Invoke();
    });

    public void Break()
    {
        IsOpen = false;
        desk.Leave(this);
        world.Post(() => Closed?.Invoke());
    }

    public void Send(byte[] frame)
    {
        if (desk.IsGone)
            return;

        var request = MatchmakingMessage.Parser.ParseFrom(frame);
        var reply = request.MessageCase == MessageCase.AuthRequest ? LogIn(request.AuthRequest) : Account is null ? null : desk.Answer(this, request);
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
        desk.Leave(this);
    }

    private MatchmakingMessage LogIn(MatchmakingAuthRequest request)
    {
        Account = accounts.FirstOrDefault(account => account.Key == request.AuthorizationId && account.Player == request.PlayerId);
        return new() { AuthResponse = new() { IsSuccess = Account is not null } };
    }
}
