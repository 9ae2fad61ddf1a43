namespace Borvane.Client.Ui;

/// <summary>A transition that is a component in a scene.</summary>
public abstract class BaseTransition : Component, ITransition
{
    public abstract double BuildInDuration { get; }

    public abstract double BuildOutDuration { get; }

    public abstract IObservable<Unit> TransitionIn(IObservable<bool> forceComplete);

    public abstract IObservable<Unit> TransitionOut(IObservable<bool> forceComplete);
}

/// <summary>
/// Plays one timeline when a screen is shown and another when it is hidden. Its director is enabled while the screen is.
/// </summary>
public sealed class Transition : BaseTransition
{
    public required Director TimelineDirector { get; init; }

    public required Timeline BuildIn { get; init; }

    public required Timeline BuildOut { get; init; }

    public override double BuildInDuration => BuildIn.Length;

    public override double BuildOutDuration => BuildOut.Length;

    public override IObservable<Unit> TransitionIn(IObservable<bool> forceComplete) => Play(BuildIn, forceComplete);

    public override IObservable<Unit> TransitionOut(IObservable<bool> forceComplete) => Play(BuildOut, forceComplete);

    private IObservable<Unit> Play(Timeline timeline, IObservable<bool> forceComplete) =>
        TimelineDirector.PlayToEnd(timeline).Merge(forceComplete.WhereTrue().Select(_ => JumpToEnd())).Take(1);

    private Unit JumpToEnd()
    {
        TimelineDirector.Time = TimelineDirector.Duration;
        TimelineDirector.Evaluate();
        return Unit.Default;
    }
}
