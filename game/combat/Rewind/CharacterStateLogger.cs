using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Core;

namespace Borvane.Game.Combat;

/// <summary>
/// A debugging tool for hit detection. Added to a character, it logs in each tick where a client shows it, and how far behind its
/// own player sees the others.
/// </summary>
public sealed class CharacterStateLogger : NetworkComponent
{
    private readonly CompositeDisposable serverDisposables = [];
    private readonly CompositeDisposable clientDisposables = [];

    private static IObservable<double> Ticks => ServiceLocator.Resolve<IGameplayTimeService>().OnGameTick;

    protected override void ClientStarted()
    {
        if (IsOwner || IsServer)
            return;

        ServiceLocator.Resolve<PlayerManager>().PlayerEntity
            .WhereNotNull()
            .Take(1)
            .SelectMany(player => Ticks.Select(_ => player.AbilitySystemCharacter.LastReplicateTick))
            .Listen(this, clientDisposables, tick => Log.Info($"[CharacterStateLogger] Tick: {tick} Target Position: {Position}"));
    }

    protected override void ServerStarted()
    {
        var shooter = Get<AbilitySystemCharacter>()!;
        Ticks.Listen(this, serverDisposables, _ =>
        {
            if (HasOwner)
                Log.Info($"[CharacterStateLogger] Shooter Tick: {shooter.LastReplicateTick} Delay {Time!.LocalTick - shooter.LastClientTick.Tick}");
        });
    }

    protected override void ClientStopped() => clientDisposables.Clear();

    protected override void ServerStopped() => serverDisposables.Clear();
}
