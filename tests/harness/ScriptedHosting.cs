using Borvane.Engine;
using Borvane.Game.Core;
using Borvane.Game.Match;
using Borvane.Protocol.Matchmaking;
using Google.Protobuf;
using WQZ;

namespace Borvane.Tests;

/// <summary>Simulates the service that hosts match servers: gives a match to the server, and seats to players.</summary>
public sealed class ScriptedHosting : IGameLiftServer
{
    private readonly List<PlayerSession> reserved = [];

    /// <summary>The server's calls, in order.</summary>
    public List<string> Calls { get; } = [];

    /// <summary>The error messages of calls that have to fail, by their names.</summary>
    public Dictionary<string, string> Failures { get; } = [];

    public ProcessParameters? Process { get; private set; }

    /// <summary>Called as soon as the server is ready for matches.</summary>
    public Action<ProcessParameters>? OnReady { get; set; }

    /// <summary>Reserves the seat of a client that has chosen its hero.</summary>
    public void Reserve(World client, string wallet) => client.Run(() =>
    {
        var selection = ServiceLocator.Resolve<PlayerLoadOutSelectionModel>();
        selection.TryGetSelectedHeroAssetAndCharacterItemId(out var hero, out var heroItem);
        Reserve(ServiceLocator.Resolve<MatchSessionModel>().PlayerId.Value!, new PlayerLoadOutData
        {
            CharacterAssetId = hero,
            CharacterItemId = heroItem,
            SessionId = selection.SessionId.Value,
            WalletId = wallet,
        });
    });

    public void Reserve(string player, PlayerLoadOutData loadOut) => reserved.Add(new PlayerSession
    {
        PlayerId = player,
        PlayerSessionId = $"seat of {player}",
        PlayerData = loadOut.ToByteString().ToBase64(),
        Status = PlayerSessionStatus.RESERVED,
    });

    public GenericOutcome InitSDK() => Answer(nameof(InitSDK));

    public GenericOutcome ProcessReady(ProcessParameters parameters)
    {
        Process = parameters;
        OnReady?.Invoke(parameters);
        return Answer(nameof(ProcessReady));
    }

    public GenericOutcome ActivateGameSession() => Answer(nameof(ActivateGameSession));

    public Task<DescribePlayerSessionsOutcome> DescribePlayerSessions(string gameSessionId, PlayerSessionStatus status) =>
        Task.FromResult(new DescribePlayerSessionsOutcome(
            [.. reserved.Where(seat => seat.Status == status)],
            Failures.GetValueOrDefault(nameof(DescribePlayerSessions))));

    public Task<GenericOutcome> AcceptPlayerSession(string playerSessionId)
    {
        var outcome = Answer($"{nameof(AcceptPlayerSession)} {playerSessionId}");
        if (outcome.Success)
            reserved.RemoveAll(seat => seat.PlayerSessionId == playerSessionId);

        return Task.FromResult(outcome);
    }

    public GenericOutcome ProcessEnding() => Answer(nameof(ProcessEnding));

    public void Destroy() => Calls.Add(nameof(Destroy));

    private GenericOutcome Answer(string call)
    {
        Calls.Add(call);
        return new(Failures.GetValueOrDefault(call));
    }
}
