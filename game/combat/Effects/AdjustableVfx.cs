namespace Borvane.Game.Combat;

/// <summary>Times the sources of an effect anew whenever it starts, so that it lasts as long as what it shows.</summary>
public sealed class AdjustableVfx : Component
{
    private float[] durations = [];

    /// <summary>Raised when it stops; what is in the air stays for <see cref="ClearEmissionDuration"/>.</summary>
    public event Action? OnStop;

    /// <summary>Last for their own time, multiplied.</summary>
    public SparkSource[] DurationSystems { get; init; } = [];

    /// <summary>Their sparks live for <see cref="LifetimeMultiplier"/> seconds.</summary>
    public SparkSource[] LifetimeSystems { get; init; } = [];

    /// <summary>Throw nothing more once it has stopped.</summary>
    public SparkSource[] EmissionSystems { get; init; } = [];

    /// <inheritdoc cref="EmissionSystems"/>
    public TrailView[] EmissionRenderers { get; init; } = [];

    /// <summary>Held and ended by whoever shows the effect.</summary>
    public SparkSource[] ManualControlSystem { get; init; } = [];

    public float DurationMultiplier { get; set; } = 1;

    public float LifetimeMultiplier { get; set; } = 1;

    /// <summary>Seconds for which it is still seen when it has stopped.</summary>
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
