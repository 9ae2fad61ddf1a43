namespace Borvane.Game.Combat;

/// <summary>Moves characters back to where a shooter saw them, for the length of a test.</summary>
public interface ICharacterRollbackManager
{
    void Rollback(ViewTick tick, NetworkObject player);

    /// <summary>Puts everybody back.</summary>
    void Return();

    IObservable<Unit> OnCreateSnapshot { get; }

    IObservable<Unit> OnReturn { get; }

    IObservable<RollbackRequest> OnRollback { get; }
}

/// <summary>How far to go back, in ticks and percent of one, and for whom.</summary>
public readonly record struct RollbackRequest(uint Ticks, double Percent, NetworkObject Shooter);
