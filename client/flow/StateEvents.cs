using Borvane.Game.Core;
using MatchState = Borvane.Game.Core.ServerMatchState;

namespace Borvane.Client.Flow;

/// <inheritdoc cref="IStateEvents"/>
public sealed class StateEvents : IStateEvents
{
    public ReactiveProperty<bool> HasPlayerSpawned { get; } = new(false);

    public ReactiveProperty<bool> JoinAsSpectator { get; } = new(false);

    public ReactiveProperty<NetworkConnectionState> NetworkState { get; } = new(NetworkConnectionState.Start);

    public ReactiveProperty<MatchState> ServerMatchState { get; } = ServiceLocator.Resolve<MatchSessionModel>().MatchState;

    public ReactiveProperty<bool> HasLoggedInToMatch { get; } = new(false);
}
