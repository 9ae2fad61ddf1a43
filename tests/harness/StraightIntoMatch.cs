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
/// Replaces the lobby in tests of matches: a client that starts with a hero joins its server at once. Everything after that is
/// the real game.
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

    /// <summary>The same scenes, but the client stays in the fight after a death, so that its player can respawn.</summary>
    public static IReadOnlyList<SceneTemplate> Fights { get; } =
        [.. Scenes.Where(scene => scene.Name != MatchScenes.Map), new(MatchScenes.Map, ClientScenes.BuildFight)];

    /// <summary>The server's reason for closing the connection: null while it is open, and empty if none was given.</summary>
    public string? CloseReason { get; private set; }

    private static bool IsBack => ServiceLocator.Resolve<ISceneService>().WasLoaded(MatchScenes.Map);

    public static StraightIntoMatch? In(World client) => client.Run(client.Scenes.FindComponent<StraightIntoMatch>);

    public void Enter()
    {
        // Two clients on one machine are different players, so each needs its own id and proof of identity.
        ServiceLocator.Resolve<MatchSessionModel>().PlayerId.Value = $"{Guid.NewGuid()}";
        var proof = ServiceLocator.Resolve<SessionModel>().SessionId;
        if (proof.Value.Length == 0)
            proof.Value = $"{Guid.NewGuid()}";

        PoolManagerUtility.RefillPools(PoolConstants.IN_GAME_POOL);
        World.Place(MatchNetwork.Make());
        var (host, port, _) = ServiceLocator.Resolve<ConnectionOptions>().Server!.Value;
        connection.Disposable = ServiceLocator.Resolve<IGameServerManager>().ConnectToGame(host, port).Subscribe();
    }

    /// <summary>Closes the connection, and confirms all messages about that.</summary>
    /// <returns>Whether the client is back at this component.</returns>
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
            CloseReason = state == NetworkConnectionState.Disconnected ? NetworkManager.Instance?.Client.Refusal ?? "" : CloseReason);
        if (!IsBack && ServiceLocator.Resolve<PlayerLoadOutSelectionModel>().SelectedHeroAssetId.Value is not null)
            Enter();
    }

    protected override void Destroyed() => connection.Dispose();
}
