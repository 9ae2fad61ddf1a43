using Borvane.Engine;
using Borvane.Game.Match;
using Borvane.Network;
using Borvane.Protocol.Match;
using Borvane.Protocol.Matchmaking;
using Google.Protobuf;
using MessageCase = Borvane.Protocol.Matchmaking.MatchmakingMessage.MessageOneofCase;

namespace Borvane.Tests;

/// <summary>Finds matches for those who have signed in: alone at once, or for friends when the one who made the match joins it.</summary>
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

    /// <summary>Where all matches are played.</summary>
    public ServerAddress Server { get; set; } = new("server", WholeMatches.Port);

    public bool IsGone { get; set; }

    /// <summary>A request of this kind is heard, and never answered; or an answer never comes.</summary>
    public MessageCase Ignored { get; set; }

    /// <summary>The connections of a player break, and nobody has said a word.</summary>
    public void Cut(string player)
    {
        foreach (var line in lines.Where(line => line.Account?.Player == player).ToArray())
            line.Break();
    }

    public void Welcome(MatchmakingLine line) => lines.Add(line);

    /// <summary>Answers a request of somebody whose name is known.</summary>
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
                Leave(line);
                return null;
            default:
                return new();
        }
    }

    /// <summary>Whoever goes gives up his seat. Without the one who made it a match among friends is none.</summary>
    public void Leave(MatchmakingLine line)
    {
        lines.Remove(line);
        friends.RemoveAll(friend => friend.Line == line);
        if (line != host)
        {
            TellHost();
            return;
        }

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

    /// <summary>A server that has just ended a match needs a moment. Until then there is only a seat.</summary>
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
            line.Tell(new() { MatchCreated = new() { MatchId = match, MatchServerDetails = server } });
        }
    }
}

/// <summary>A game's connection with the desk.</summary>
internal sealed class MatchmakingLine(MatchmakingDesk desk, IReadOnlyCollection<OnlineAccount> accounts) : IWebChannel
{
    private readonly World world = World.Current;

    public event Action? Opened;

    public event Action<byte[]>? Received;

    public event Action? Closed;

    public bool IsOpen { get; private set; }

    /// <summary>None before it has said who it is.</summary>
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
