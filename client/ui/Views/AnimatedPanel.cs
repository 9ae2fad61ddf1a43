namespace Borvane.Client.Ui;

/// <summary>A part of the screen that is visible only while it plays an animation.</summary>
public interface IAnimatedPanel
{
    bool IsPlaying { get; }

    /// <summary>
    /// Shows the panel at once. Subscribing plays the animation, and emits a value at its end. The panel is hidden however the
    /// animation ends.
    /// </summary>
    IObservable<Unit> PlayAnimation();

    /// <summary>Ends the animation early, in one of the next frames.</summary>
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
