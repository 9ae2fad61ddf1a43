using Borvane.Engine;
using WQZ.Utility;

namespace Borvane.Tests.Foundation;

public sealed class SingletonTests : IDisposable
{
    private readonly List<string> lines = [];
    private readonly World world = new(new WorldOptions
    {
        Scenes = [new SceneTemplate("First", scene => scene.Place("sound").Add(new Speaker())), new SceneTemplate("Second", _ => { })],
    });

    public SingletonTests() => world.Log.Written += line => lines.Add(line.Text);

    public void Dispose() => world.Dispose();

    [Fact]
    public void A_singleton_is_created_once_on_first_use()
    {
        world.Run(() =>
        {
            Assert.False(Speaker.HasInstance);
            var speaker = Speaker.Instance;

            Assert.Same(speaker, Speaker.Instance);
            Assert.Equal("Speaker", speaker.Object.Name);
        });

        Assert.Equal(["Creating instance of Speaker."], lines);
    }

    [Fact]
    public void A_singleton_in_a_scene_outlives_the_scene_and_a_second_one_is_destroyed()
    {
        Load("First");
        var first = world.Run(() => Speaker.Instance);
        var second = world.Run(() => world.Place(new SceneObject("second")).Add(new Speaker()));
        Load("Second");

        Assert.Same(first, world.Run(() => Speaker.Instance));
        Assert.Equal((false, 1), (first.IsDestroyed, first.Inits));
        Assert.Equal((true, 0), (second.Object.IsDestroyed, second.Inits));
        Assert.Empty(lines);
    }

    [Fact]
    public void A_destroyed_singleton_is_created_again_but_not_while_the_program_quits()
    {
        var first = world.Run(() => Speaker.Instance);
        world.Run(first.Object.Destroy);
        world.Step(0.1);
        var second = world.Run(() => Speaker.Instance);
        Assert.NotSame(first, second);

        (bool HasInstance, Speaker? Found) atEnd = default;
        second.Subscriptions.Add(System.Reactive.Disposables.Disposable.Create(() => atEnd = (Speaker.HasInstance, Speaker.Instance)));
        world.Dispose();

        Assert.Equal((false, null), atEnd);
        Assert.Equal((0, 1), (first.CleanUps, second.CleanUps));
        Assert.Equal(2, lines.Count);
    }

    private void Load(string scene)
    {
        world.Scenes.Load(scene);
        world.Step(0.1);
    }

    private sealed class Speaker : Singleton<Speaker>
    {
        public int Inits { get; private set; }

        public int CleanUps { get; private set; }

        protected override void CleanUp()
        {
            base.CleanUp();
            CleanUps++;
        }

        protected override void Init()
        {
            base.Init();
            Inits++;
        }
    }
}
