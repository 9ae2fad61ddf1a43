namespace Borvane.Game.Core;

/// <summary>The clock of abilities. Every stream emits the length of its step in seconds.</summary>
public interface IGameplayTimeService
{
    IObservable<double> OnTick { get; }

    /// <summary>After the tick's simulation.</summary>
    IObservable<double> OnPostTick { get; }

    /// <summary>Ticks from the start of the match on. They go on after its end.</summary>
    IObservable<double> OnGameTick { get; }

    IObservable<double> OnUpdate { get; }

    /// <summary>Frames, while the match is in game.</summary>
    IObservable<double> OnGameUpdate { get; }

    bool IsInGame { get; }

    double DeltaTime { get; }

    /// <summary>This side's own tick number; 0 without a network clock.</summary>
    uint Tick { get; }

    double TickDelta { get; }
}
