using System.Collections.Concurrent;
using Borvane.Desktop;
using Borvane.Engine;
using Borvane.Game.Match.Maps;
using Raylib_cs;
using Color = Borvane.Engine.Color;

namespace Borvane.Tests.Pictures;

/// <summary>The only window of the test process. It has a thread of its own, as OpenGL requires.</summary>
public sealed class TestWindow : IDisposable
{
    private static readonly WindowOptions Options = new() { WaitsForScreen = false };

    private readonly BlockingCollection<Action> work = [];
    private readonly Thread thread;
    private readonly VirtualScreen screen = new();
    private readonly World world = new(new WorldOptions { HasGraphics = true, Content = GameContent.All, Scenes = [MapScene.Village, Village.Runners] });
    private GameWindow? window;
    private string? skipReason;

    public TestWindow()
    {
        thread = new Thread(() =>
        {
            foreach (var action in work.GetConsumingEnumerable())
                action();
        });
        thread.Start();
        Do(Open);
    }

    /// <summary>Runs a test on the window's thread, or skips it with the reason when there is no screen.</summary>
    public void Run(Action<GameWindow, World> test)
    {
        if (skipReason is not null)
            Assert.Skip(skipReason);

        Do(() => test(window!, world));
    }

    /// <summary>
    /// Shows another world for a while, such as that of a player in a match. To be called on the window's thread.
    /// </summary>
    public void Lend(World other, Action<GameWindow> test, int width = 1280)
    {
        window!.Dispose();
        try
        {
            using var lent = new GameWindow(other, Options with { Width = width });
            test(lent);
        }
        finally
        {
            window = new GameWindow(world, Options);
        }
    }

    public static string PathOf(string picture) => Path.Combine(ContentFile.FindFolder(), "..", "artifacts", "pictures", picture + ".png");

    /// <summary>
    /// Saves a picture to artifacts/pictures, and returns a function for the colour of a pixel, counted from the lower left
    /// corner.
    /// </summary>
    public static Func<Vector2, Color> Shoot(GameWindow window, string name)
    {
        var path = PathOf(name);
        void Save() => window.Screenshot(path);
        window.Drawn += Save;
        window.Step(0);
        window.Drawn -= Save;

        var image = Raylib.LoadImage(path);
        var pixels = new Color[image.Width, image.Height];
        for (var x = 0; x < image.Width; x++)
        {
            for (var y = 0; y < image.Height; y++)
            {
                var color = Raylib.GetImageColor(image, x, image.Height - 1 - y);
                pixels[x, y] = new(color.R, color.G, color.B);
            }
        }

        Raylib.UnloadImage(image);
        return place => pixels[(int)place.X, (int)place.Y];
    }

    public void Dispose()
    {
        Do(() =>
        {
            world.Dispose();
            window?.Dispose();
        });
        work.CompleteAdding();
        thread.Join();
        screen.Dispose();
    }

    private void Open()
    {
        screen.Open();
        skipReason = screen.Missing;
        if (skipReason is not null)
            return;

        try
        {
            window = new GameWindow(world, Options);
        }
        catch (WindowException error)
        {
            skipReason = error.Message;
            return;
        }

        world.Scenes.Load(MapScene.Village.Name);
        world.Scenes.Load(Village.Runners.Name, SceneLoadMode.Additive);

        // Some things, such as grass, need some frames to appear.
        var quality = world.View.Quality;
        world.View.Quality = 0;
        for (var frame = 0; frame < 30; frame++)
            window.Step(0.02);

        world.View.Quality = quality;
    }

    private void Do(Action action)
    {
        var done = new TaskCompletionSource();
        work.Add(() =>
        {
            try
            {
                action();
                done.SetResult();
            }
            catch (Exception error)
            {
                done.SetException(error);
            }
        });
        done.Task.GetAwaiter().GetResult();
    }
}

[CollectionDefinition("Window")]
public sealed class WindowTests : ICollectionFixture<TestWindow>;
