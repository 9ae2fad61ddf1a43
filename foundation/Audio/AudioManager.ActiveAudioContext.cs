using Borvane.Engine;

namespace WQZ.Audio;

public sealed partial class AudioManager
{
    /// <summary>Controls a sound that was requested.</summary>
    public sealed class ActiveAudioContext
    {
        private readonly AudioManager manager = Instance;
        private readonly float delay;
        private IDisposable? endOfClipDisposable;
        private IDisposable? positionUpdateDisposable;

        private ActiveAudioContext(AudioSource? source, float delay)
        {
            AudioSource = source;
            this.delay = delay;
        }

        /// <summary>Null after the sound's end, or when its group was muted.</summary>
        public AudioSource? AudioSource { get; private set; }

        public bool IsActive => AudioSource is { IsDestroyed: false };

        public static ActiveAudioContext From(AudioSource? source, float delay) => new(source, delay);

        /// <param name="target">The object that the sound follows, if any.</param>
        public void Play(SceneObject? target)
        {
            if (!IsActive)
                return;

            var source = AudioSource!;
            if (target is not null)
                Follow(source, target);

            if (delay > 0)
                source.PlayDelayed(delay);
            else
                source.Play();

            if (source.IsLoop)
                return;

            endOfClipDisposable = source.World.After(delay + (source.Clip?.Length ?? 0) + manager.SfxDestroyDelay).Listen(manager, _ => Stop());
        }

        public void Stop()
        {
            if (!IsActive)
                return;

            endOfClipDisposable?.Dispose();
            positionUpdateDisposable?.Dispose();
            AudioSource!.Stop();
            manager.TakeBack(AudioSource);
            AudioSource = null;
        }

        private void Follow(AudioSource source, SceneObject target) => positionUpdateDisposable = source.World.LateUpdates.Listen(manager, _ =>
        {
            if (!target.IsDestroyed)
                source.Position = target.Position;
        });
    }
}
