namespace Borvane.Engine;

/// <summary>
/// Moves one thing between two states, there and back, as often as it is asked to. It is told what part of the way to show, and
/// ends with its owner.
/// </summary>
public sealed class Tween(Component owner, float seconds, Action<float> show, Func<float, float>? ease = null)
{
    private readonly Func<float, float> ease = ease ?? Ease.InOut;
    private IDisposable? running;
    private float time;
    private int direction;

    /// <summary>Seconds that it waits when it restarts.</summary>
    public float Delay { get; init; }

    /// <summary>Called whenever it has arrived, there or back.</summary>
    public Action? Arrived { get; init; }

    public bool IsPlaying => running is not null;

    /// <summary>Goes on from where it stands.</summary>
    public void PlayForwards() => Play(1);

    /// <summary>Goes back from where it stands.</summary>
    public void PlayBackwards() => Play(-1);

    /// <summary>Begins anew, after its delay.</summary>
    public void Restart()
    {
        time = -Delay;
        Play(1);
    }

    /// <summary>Shows its beginning, and stays there.</summary>
    public void Rewind()
    {
        Stop();
        time = 0;
        Show();
    }

    /// <summary>Stays where it is.</summary>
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
