namespace Borvane.Game.Abilities;

/// <summary>Runs abilities for the components that hold them.</summary>
public static class AbilityRunning
{
    /// <summary>Tries to use an ability and reports whether it was used. Clearing the group interrupts it.</summary>
    public static void Run(this AbilitySpec spec, CompositeDisposable group, Action<bool>? ended = null) =>
        Run(spec, spec.TryActivateAbility(0), group, ended);

    /// <summary>Starts to wind an ability up, if that is possible now.</summary>
    public static void RunWindUp(this AbilitySpec spec, CompositeDisposable group) => Run(spec, spec.TryActivateWindUp(), group, null);

    private static void Run(AbilitySpec spec, IObservable<bool> use, CompositeDisposable group, Action<bool>? ended)
    {
        var running = new Running(spec, group, ended);
        group.Add(running);
        running.Follow(use);
    }

    /// <summary>Stays in the group for as long as the use lasts.</summary>
    private sealed class Running(AbilitySpec spec, CompositeDisposable group, Action<bool>? ended) : IObserver<bool>, IDisposable
    {
        private IDisposable? following;
        private bool isOver;

        public void Follow(IObservable<bool> use)
        {
            following = use.Subscribe(this);
            if (isOver)
                following.Dispose();
        }

        public void OnNext(bool hasRun) => ended?.Invoke(hasRun);

        public void OnError(Exception error)
        {
            // An ability that fails must not stay in use for ever.
            spec.CancelAbility();
            group.Remove(this);
            World.Current.Log.Exception(error, spec.Owner);
        }

        public void OnCompleted() => group.Remove(this);

        public void Dispose()
        {
            isOver = true;
            following?.Dispose();
        }
    }
}
