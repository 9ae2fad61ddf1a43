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

    /// <summary>Hands over the network's clock, or none.</summary>
    void SetTimeManager(TimeManager? time);
}
