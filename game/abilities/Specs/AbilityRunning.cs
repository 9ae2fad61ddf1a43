namespace Borvane.Game.Abilities;

/// <summary>Uses abilities on behalf of whoever holds them.</summary>
public static class AbilityRunning
{
    /// <summary>Tries to use it and tells whether it could be. Ending the group breaks it off.</summary>
    public static void Run(this AbilitySpec spec, CompositeDisposable group, Action<bool>? ended = null) =>
        Run(spec, spec.TryActivateAbility(0), group, ended);

    /// <summary>Begins to wind it up, if that is possible now.</summary>
    public static void RunWindUp(this AbilitySpec spec, CompositeDisposable group) => Run(spec, spec.TryActivateWindUp(), group, null);

    private static void Run(AbilitySpec spec, IObservable<bool> use, CompositeDisposable group, Action<bool>? ended)
    {
        var running = new SingleAssignmentDisposable();
        group.Add(running);
        running.Disposable = use.Subscribe(
            hasRun => ended?.Invoke(hasRun),
            error =>
            {
                // An ability that fails must not stay in use for ever.
                spec.CancelAbility();
                group.Remove(running);
                World.Current.Log.Exception(error, spec.Owner);
            },
            () => group.Remove(running));
    }
}
