using System.Reactive.Disposables;
using Borvane.Client.Flow;
using Borvane.Client.Lobby;
using Borvane.Client.Match.Entrance;
using Borvane.Client.Services;
using Borvane.Engine;
using Borvane.Game.Core;
using Borvane.Game.Match;
using Borvane.Network;
using WQZ;

namespace Borvane.Tests;

/// <summary>
/// Stands in the lobby's place for tests of matches: whoever has a hero when the program starts is taken to his server at once. The
/// rest of the way through a match is the game's own.
/// </summary>
public sealed class StraightIntoMatch : Component
{
    private readonly SerialDisposable connection = new();

    /// <summary>A client's scenes, with this in place of the lobby.</summary>
    public static IReadOnlyList<SceneTemplate> Scenes { get; } =
    [
        .. ClientScenes.All.Where(scene => scene.Name != LobbyScene.Name),
        new(LobbyScene.Name, scene => scene.Place("entrance").Add(new StraightIntoMatch())),
    ];

    /// <summary>The same where nothing leads out of a fight: who falls may be given a new life.</summary>
    public static IReadOnlyList<SceneTemplate> Fights { get; } =
        [.. Scenes.Where(scene => scene.Name != MatchScenes.Map), new(MatchScenes.Map, ClientScenes.BuildFight)];

    /// <summary>What the server said when it closed the connection; empty when it said nothing, and none while the connection stands.</summary>
    public string? LastWords { get; private set; }

    private static bool IsBack => ServiceLocator.Resolve<ISceneService>().WasLoaded(MatchScenes.Map);

    public static StraightIntoMatch? In(World client) => client.Run(client.Scenes.FindComponent<StraightIntoMatch>);

    public void Enter()
    {
        // Two games on one machine are two players, and each proves who he is.
        ServiceLocator.Resolve<MatchSessionModel>().PlayerId.Value = $"{Guid.NewGuid()}";
        var proof = ServiceLocator.Resolve<SessionModel>().SessionId;
        if (proof.Value.Length == 0)
            proof.Value = $"{Guid.NewGuid()}";

        PoolManagerUtility.RefillPools(PoolConstants.IN_GAME_POOL);
        World.Place(MatchNetwork.Make());
        var (host, port, _) = ServiceLocator.Resolve<ConnectionOptions>().Server!.Value;
        connection.Disposable = ServiceLocator.Resolve<IGameServerManager>().ConnectToGame(host, port).Subscribe();
    }

    /// <summary>Closes the connection, or what is left of it, and reads all that is said about that.</summary>
    /// <returns>Whether the player is back here.</returns>
    public static bool TryLeave()
    {
        NetworkManager.Instance?.Client.Stop();
        var events = ServiceLocator.Resolve<IStateEvents>();
        events.CompleteFailMatchMaking();
        events.CompletePostMatch(restart: false);
        return events.NetworkState.Value == NetworkConnectionState.Start && World.Current.Scenes.FindComponent<StraightIntoMatch>() is not null;
    }

    protected override void Started()
    {
        ServiceLocator.Resolve<IStateEvents>().NetworkState.Listen(this, state =>
            LastWords = state == NetworkConnectionState.Disconnected ? NetworkManager.Instance?.Client.Refusal ?? "" : LastWords);
        if (!IsBack && ServiceLocator.Resolve<PlayerLoadOutSelectionModel>().SelectedHeroAssetId.Value is not null)
            Enter();
    }

    protected override void Destroyed() => connection.Dispose();
}
