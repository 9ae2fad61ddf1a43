namespace Borvane.Game.Combat;

/// <summary>
/// Sets the durations of an effect's particle systems whenever it starts, so that the effect lasts as long as what it shows.
/// </summary>
public sealed class AdjustableVfx : Component
{
    private float[] durations = [];

    /// <summary>
    /// Raised when the effect stops. Particles that are already in the air stay for <see cref="ClearEmissionDuration"/> seconds.
    /// </summary>
    public event Action? OnStop;

    /// <summary>Particle systems whose duration is multiplied by <see cref="DurationMultiplier"/>.</summary>
    public SparkSource[] DurationSystems { get; init; } = [];

    /// <summary>Particle systems whose particles live for <see cref="LifetimeMultiplier"/> seconds.</summary>
    public SparkSource[] LifetimeSystems { get; init; } = [];

    /// <summary>Stop emitting when the effect stops.</summary>
    public SparkSource[] EmissionSystems { get; init; } = [];

    /// <inheritdoc cref="EmissionSystems"/>
    public TrailView[] EmissionRenderers { get; init; } = [];

    /// <summary>Particle systems that are paused and stopped by the code that shows the effect.</summary>
    public SparkSource[] ManualControlSystem { get; init; } = [];

    public float DurationMultiplier { get; set; } = 1;

    public float LifetimeMultiplier { get; set; } = 1;

    /// <summary>Seconds for which the effect is still visible after it has stopped.</summary>
    public float ClearEmissionDuration
    {
        get
        {
            var longest = 0f;
            foreach (var system in EmissionSystems)
                longest = MathF.Max(longest, system.Lifetime);

            foreach (var trail in EmissionRenderers)
                longest = MathF.Max(longest, trail.Seconds);

            return longest;
        }
    }

    public void InitializeAndPlay()
    {
        for (var i = 0; i < DurationSystems.Length; i++)
        {
            DurationSystems[i].Duration = durations[i] * DurationMultiplier;
            DurationSystems[i].Play();
        }

        foreach (var system in LifetimeSystems)
        {
            system.StartLifetime = LifetimeMultiplier;
            system.Play();
        }

        Emit(true);
    }

    public void Stop()
    {
        foreach (var system in DurationSystems)
            system.Stop();

        Emit(false);
        OnStop?.Invoke();
    }

    public void PauseParticleSystems()
    {
        foreach (var system in ManualControlSystem)
            system.IsPaused = true;
    }

    public void StopParticleSystems()
    {
        foreach (var system in ManualControlSystem)
            system.Stop();
    }

    protected override void Created() => durations = [.. DurationSystems.Select(system => system.Duration)];

    private void Emit(bool isEmitting)
    {
        foreach (var system in EmissionSystems)
            system.IsEmitting = isEmitting;

        foreach (var trail in EmissionRenderers)
            trail.IsEmitting = isEmitting;
    }
}
