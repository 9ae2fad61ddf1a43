namespace Borvane.Game.Core;

/// <summary>The game's clock: ticks for the simulation, frames for the picture.</summary>
public interface ITimeService
{
    IObservable<double> OnTick { get; }

    /// <inheritdoc cref="IGameplayTimeService.OnGameTick"/>
    IObservable<double> OnGameTick { get; }

    IObservable<double> OnUpdate { get; }

    /// <inheritdoc cref="IGameplayTimeService.OnGameUpdate"/>
    IObservable<double> OnGameUpdate { get; }

    double DeltaTime { get; }

    /// <summary>Sets the network's clock; null if there is none.</summary>
    void SetTimeManager(TimeManager? time);
}
