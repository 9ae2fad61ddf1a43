using System.Reactive.Linq;

namespace Borvane.Engine;

/// <summary>Stream operators that count frames of the world in which they are subscribed.</summary>
public static class FrameOperators
{
    /// <summary>Delays each value by some frames: by one frame means the next value of <see cref="World.Updates"/>.</summary>
    public static IObservable<T> DelayFrames<T>(this IObservable<T> source, int frames = 1) => Observable.Defer(() =>
    {
        var updates = World.Current.Updates;
        return source.SelectMany(value => updates.Skip(frames - 1).Take(1).Select(_ => value));
    });

    /// <summary>Emits a value at the end of the next frame, unless a newer one comes before.</summary>
    public static IObservable<T> DebounceFrame<T>(this IObservable<T> source) => Observable.Defer(() =>
    {
        var world = World.Current;
        return source.Select(AtEndOfNextFrame).Switch();

        IObservable<T> AtEndOfNextFrame(T value)
        {
            var frame = world.Clock.FrameCount;
            return world.LateUpdates.Where(_ => world.Clock.FrameCount > frame).Take(1).Select(_ => value);
        }
    });

    /// <summary>Reads a value every frame: emits the first one, then each that differs from the one before.</summary>
    public static IObservable<T> Watch<T>(this World world, Func<T> read) => world.Updates.Select(_ => read()).DistinctUntilChanged();
}
