using System.Reactive.Subjects;
using Borvane.Game.Core;

namespace Borvane.Game.Combat;

/// <summary>
/// Lag compensation: records the positions of all characters after each tick, and rewinds them to what a human shooter saw while
/// its shot is tested.
/// </summary>
public sealed class CharacterRollbackManager : Component, ICharacterRollbackManager
{
    private readonly Subject<Unit> createSnapshot = new();
    private readonly Subject<Unit> goBack = new();
    private readonly Subject<RollbackRequest> rollback = new();

    /// <summary>Ticks that the server takes to run a shot.</summary>
    public ushort ProcessingTick { get; init; } = 1;

    /// <summary>Ticks of interpolation delay with which clients show other characters.</summary>
    public ushort Interpolation { get; init; } = 2;

    /// <summary>
    /// The most ticks that characters are rewound. Shots hit as seen up to a round trip of 400 ms. A higher limit would let
    /// targets be hit more than half a second after they reached cover.
    /// </summary>
    public uint MaxRollback { get; init; } = 16;

    public IObservable<Unit> OnCreateSnapshot => createSnapshot;

    public IObservable<Unit> OnReturn => goBack;

    public IObservable<RollbackRequest> OnRollback => rollback;

    private static bool IsServer => NetworkManager.Instance is { IsServer: true };

    public void Rollback(ViewTick tick, NetworkObject player)
    {
        if (!IsServer || player.OwnerId < 0)
            return;

        var network = NetworkManager.Instance!;
        var now = network.Time.LocalTick;
        var back = now - Math.Min(now, tick.Tick);
        if (!network.IsClient || player.OwnerId != network.Client.ClientId)
            back += (uint)(Interpolation + ProcessingTick);

        rollback.OnNext(new(Math.Min(MaxRollback, back), tick.Percent, player));
    }

    public void Return()
    {
        if (IsServer)
            goBack.OnNext(Unit.Default);
    }

    protected override void Created() => ServiceLocator.Register<ICharacterRollbackManager>(this);

    protected override void Started() => ServiceLocator.Resolve<IGameplayTimeService>().OnPostTick.Listen(this, _ =>
    {
        if (IsServer)
            createSnapshot.OnNext(Unit.Default);
    });

    protected override void Destroyed() => ServiceLocator.Unregister<ICharacterRollbackManager>(this);
}
