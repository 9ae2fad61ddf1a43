using System.Reactive;
using System.Reactive.Linq;
using Borvane.Client.Ui;
using Borvane.Engine;
using Borvane.Game.Core;
using WQZ;

namespace Borvane.Tests.Client;

public sealed class LoadingScreenTests : IDisposable
{
    private readonly World world = new(new WorldOptions { Scenes = [LoadingScreen.Scene, new("Lobby", _ => { }), new("Match", _ => { })] });
    private readonly LoadingService loading = new();
    private readonly ReactiveProperty<float> progress = new();

    public LoadingScreenTests() => world.Run(() =>
    {
        ServiceLocator.Register<ISceneService>(new SceneService());
        ServiceLocator.Register(loading);
        world.Scenes.Load("Lobby");
    });

    private string Percentage => world.Scenes.FindComponent<LoadingView>()!.PercentageLoading.Text;

    public void Dispose() => world.Dispose();

    [Fact]
    public void The_loading_screen_covers_a_change_of_scenes()
    {
        Assert.False(Wait(loading.ShowLoadingScreen(SceneLoadMode.Single, progress), 1));
        Assert.True(Wait(loading.ShowLoadingScreen(SceneLoadMode.Single, progress), 30));
        Assert.Equal(["Loading"], world.Scenes.Loaded.Select(scene => scene.Name));

        Assert.Equal(["5%", "5%", "64%", "99%"], new[] { 0, 0.04f, 0.64f, 0.999f }.Select(part =>
        {
            progress.Value = part;
            return Percentage;
        }));
        world.Run(() => world.Scenes.Load("Match", SceneLoadMode.Additive));
        world.Step(0.05);

        var isHidden = false;
        world.Run(() => loading.HideLoadingScreen().Subscribe(_ => isHidden = true));
        Assert.Equal("100%", Percentage);
        Steps(30);

        Assert.True(isHidden);
        Assert.Equal(["Match"], world.Scenes.Loaded.Select(scene => scene.Name));
        Assert.Equal("Match", world.Scenes.Active.Name);
    }

    [Fact]
    public void The_loading_screen_can_skip_its_transitions_and_be_shown_again()
    {
        for (var round = 0; round < 3; round++)
        {
            var atOnce = new ReactiveProperty<bool>(true);
            Assert.True(Wait(loading.ShowLoadingScreen(SceneLoadMode.Additive, progress, atOnce), 3));
            Assert.True(Wait(loading.HideLoadingScreen(atOnce), 3));
        }

        Assert.True(Wait(loading.HideLoadingScreen(), 0));
    }

    [Fact]
    public void The_next_scene_is_seen_while_the_loading_screen_fades_out()
    {
        using var seen = new World(new WorldOptions { Content = GameContent.All, HasGraphics = true, Scenes = [LoadingScreen.Scene] });
        seen.Run(() =>
        {
            ServiceLocator.Register<ISceneService>(new SceneService());
            ServiceLocator.Register(loading);
            loading.ShowLoadingScreen(SceneLoadMode.Single, progress).Subscribe();
        });
        for (var frame = 0; frame < 30; frame++)
            seen.Step(0.05);

        var next = seen.Run(() => seen.Place(new SceneObject("next")).Add(new Camera()));
        Assert.NotSame(next, seen.View.Cameras[0]);
        seen.Run(() => loading.HideLoadingScreen().Subscribe());
        seen.Step(0.02);
        Assert.True(loading.IsShowing.Value);
        Assert.Same(next, seen.View.Cameras[0]);
    }

    private bool Wait(IObservable<Unit> work, int frames)
    {
        var isOver = false;
        using var waiting = world.Run(() => work.Subscribe(_ => isOver = true));
        Steps(frames);
        return isOver;
    }

    private void Steps(int frames)
    {
        for (var frame = 0; frame < frames; frame++)
            world.Step(0.05);
    }
}
