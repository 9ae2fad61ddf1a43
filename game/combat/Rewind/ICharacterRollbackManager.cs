namespace Borvane.Game.Combat;

/// <summary>Rewinds characters to where a shooter saw them while a hit is tested.</summary>
public interface ICharacterRollbackManager
{
    void Rollback(ViewTick tick, NetworkObject player);

    /// <summary>Moves all characters back to their current positions.</summary>
    void Return();

    IObservable<Unit> OnCreateSnapshot { get; }

    IObservable<Unit> OnReturn { get; }

    IObservable<RollbackRequest> OnRollback { get; }
}

/// <summary>How far to rewind, in ticks and percent of a tick, and the shooter, who isn't moved.</summary>
public readonly record struct RollbackRequest(uint Ticks, double Percent, NetworkObject Shooter);
