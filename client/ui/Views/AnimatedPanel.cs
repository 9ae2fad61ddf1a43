namespace Borvane.Client.Ui;

/// <summary>A piece of screen that is there only while it plays.</summary>
public interface IAnimatedPanel
{
    bool IsPlaying { get; }

    /// <summary>Shows it at once. The stream plays it, gives a value at the end, and hides it however it ends.</summary>
    IObservable<Unit> PlayAnimation();

    /// <summary>Cuts it short: it ends in a following frame.</summary>
    void ForceComplete();
}

/// <inheritdoc cref="IAnimatedPanel"/>
public abstract class AnimatedPanel : Component, IAnimatedPanel
{
    public bool IsPlaying => Object.IsActive;

    public IObservable<Unit> PlayAnimation()
    {
        Object.IsActive = true;
        return InternalPlayAnimation().Finally(() => Object.IsActive = false);
    }

    public abstract void ForceComplete();

    protected abstract IObservable<Unit> InternalPlayAnimation();
}

/// <summary>A panel that plays the timeline of its director.</summary>
public sealed class TimelineAnimatedPanel : AnimatedPanel
{
    public required Director Director { get; init; }

    public override void ForceComplete() => Director.Time = Director.Duration;

    protected override IObservable<Unit> InternalPlayAnimation() => Director.PlayToEnd();
}
