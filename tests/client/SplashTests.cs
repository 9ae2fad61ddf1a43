using System.Reactive;
using System.Reactive.Linq;
using System.Reactive.Subjects;
using Borvane.Client.Ui;
using Borvane.Engine;
using Borvane.Game.Core;

namespace Borvane.Tests.Client;

public sealed class SplashTests : IDisposable
{
    private readonly World world = new();
    private readonly Panel[] panels = [new(), new(), new()];
    private readonly InitializationLoader loader = new() { InitialClientScene = new(), InitialServerScene = new() };

    public void Dispose() => world.Dispose();

    [Fact]
    public void The_splash_screen_can_not_be_skipped_the_first_time()
    {
        Play();
        world.Input.Keyboard.Press(Key.Space);
        Assert.Equal([0, 0, 0, 1, 1, 1, 2, 2, 2, -1], Enumerable.Range(0, 10).Select(_ => PlayingNext()));

        Assert.True(loader.ClientSplashScreenCompleted.Value);
        Assert.True(world.Settings.Has("loaded_before"));
    }

    [Fact]
    public void After_the_first_time_the_splash_screen_can_be_skipped_panel_by_panel()
    {
        world.Settings.Set("loaded_before", 1);
        Play();
        Assert.Equal(0, PlayingNext());
        world.Input.Pointer.Buttons.Press(MouseButton.Left);

        // A held button skips a panel every quarter of a second at most, so each of these steps of half a second skips one.
        Assert.Equal([1, 2, -1], Enumerable.Range(0, 3).Select(_ => PlayingNext()));
        Assert.True(loader.ClientSplashScreenCompleted.Value);
    }

    [Fact]
    public void A_failed_panel_does_not_block_the_start()
    {
        panels[1].Failure = new InvalidOperationException("No picture.");
        Play();
        for (var step = 0; step < 5; step++)
            PlayingNext();

        Assert.True(loader.ClientSplashScreenCompleted.Value);
    }

    private void Play() => world.Run(() => world.Place(new SceneObject("splash")).Add(new SplashScreenViewModelProvider
    {
        SplashScreens = panels,
        InitializationLoader = loader,
    }));

    private int PlayingNext()
    {
        world.Step(0.5);
        var playing = Array.FindIndex(panels, panel => panel.IsPlaying);
        world.Run(() => panels.ElementAtOrDefault(playing)?.Advance());
        return playing;
    }

    /// <summary>A panel that plays for three steps.</summary>
    private sealed class Panel : IAnimatedPanel
    {
        private readonly AsyncSubject<Unit> end = new();
        private int left = 3;

        public Exception? Failure { get; set; }

        public bool IsPlaying { get; private set; }

        public IObservable<Unit> PlayAnimation()
        {
            IsPlaying = Failure is null;
            return Failure is null ? end : Observable.Throw<Unit>(Failure);
        }

        public void ForceComplete() => End();

        public void Advance()
        {
            left--;
            if (left == 0)
                End();
        }

        private void End()
        {
            IsPlaying = false;
            end.OnNext(Unit.Default);
            end.OnCompleted();
        }
    }
}
