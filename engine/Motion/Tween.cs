namespace Borvane.Engine;

/// <summary>
/// Animates something between two states, in both directions and as often as needed. <paramref name="show"/> gets the part of the
/// way to show. The tween ends with its owner.
/// </summary>
public sealed class Tween(Component owner, float seconds, Action<float> show, Func<float, float>? ease = null)
{
    private readonly Func<float, float> ease = ease ?? Ease.InOut;
    private IDisposable? running;
    private float time;
    private int direction;

    /// <summary>Seconds to wait after <see cref="Restart"/>.</summary>
    public float Delay { get; init; }

    /// <summary>Called whenever it has reached one of its ends.</summary>
    public Action? Arrived { get; init; }

    public bool IsPlaying => running is not null;

    /// <summary>Plays forwards from the current position.</summary>
    public void PlayForwards() => Play(1);

    /// <summary>Plays backwards from the current position.</summary>
    public void PlayBackwards() => Play(-1);

    /// <summary>Plays from the beginning, after its delay.</summary>
    public void Restart()
    {
        time = -Delay;
        Play(1);
    }

    /// <summary>Returns to its beginning and stops.</summary>
    public void Rewind()
    {
        Stop();
        time = 0;
        Show();
    }

    /// <summary>Stops at the current position.</summary>
    public void Stop()
    {
        running?.Dispose();
        running = null;
    }

    private void Play(int towards)
    {
        direction = towards;
        Show();
        running ??= owner.World.Animations.Listen(owner, Advance);
    }

    private void Advance(float delta)
    {
        time += delta * direction;
        var hasArrived = direction > 0 ? time >= seconds : time <= 0;
        if (hasArrived)
        {
            time = direction > 0 ? seconds : 0;
            Stop();
        }

        Show();
        if (hasArrived)
            Arrived?.Invoke();
    }

    private void Show() => show(ease(seconds > 0 ? Math.Clamp(time / seconds, 0, 1) : direction > 0 ? 1 : 0));
}
