using System.Diagnostics;
using Borvane.Desktop.Drawing;
using Borvane.Engine;
using Raylib_cs;

namespace Borvane.Desktop;

/// <summary>How the window opens.</summary>
public sealed record WindowOptions
{
    public string Title { get; init; } = "Borvane";

    public int Width { get; init; } = 1280;

    public int Height { get; init; } = 720;

    public bool IsFullscreen { get; init; }

    /// <summary>Waits for the screen before each picture, so that none is torn.</summary>
    public bool WaitsForScreen { get; init; } = true;
}

/// <summary>What a picture takes: draw calls and triangles for the scene and its shadows, and the time to hand them over.</summary>
public readonly record struct PictureCost(int Draws, int Triangles, double Milliseconds);

/// <summary>The game's window: feeds the world what the player presses, steps it, and draws it. One a process.</summary>
public sealed class GameWindow : IDisposable
{
    private const double LongestFrame = 0.25;

    private readonly World world;
    private readonly WindowDevices devices;
    private readonly Renderer renderer;
    private readonly ScreenWaker waker = new();
    private readonly IDisposable drawing;

    public GameWindow(World world, WindowOptions? options = null)
        : this(() => world, options)
    {
    }

    /// <param name="findWorld">Asked once the window is open: both may take their time side by side.</param>
    public GameWindow(Func<World> findWorld, WindowOptions? options = null)
    {
        Open(options ?? new WindowOptions());
        renderer = new Renderer();
        world = findWorld();
        devices = new WindowDevices(world.Input);
        world.Clipboard = new WindowClipboard();
        drawing = world.Drawing.Add(_ => Draw(), this);
    }

    /// <summary>What the last picture took.</summary>
    public PictureCost Cost { get; private set; }

    /// <summary>Raised with each finished picture, before it is shown: the moment for <see cref="Screenshot"/>.</summary>
    public event Action? Drawn;

    public bool IsFullscreen
    {
        get => Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode);
        set
        {
            if (value != IsFullscreen)
                Raylib.ToggleBorderlessWindowed();
        }
    }

    /// <summary>Runs the world until it quits or the window is closed.</summary>
    public void Run()
    {
        var watch = Stopwatch.StartNew();
        var last = 0.0;
        while (!world.IsQuitting && !Raylib.WindowShouldClose())
        {
            var now = watch.Elapsed.TotalSeconds;
            Step(Math.Min(now - last, LongestFrame));
            last = now;
        }

        world.Quit();
    }

    /// <summary>One frame: input, the world's step, the picture.</summary>
    public void Step(double seconds)
    {
        world.View.ScreenSize = Size;
        devices.Read(Size);
        if (devices.AsksForFullscreen)
            IsFullscreen = !IsFullscreen;

        world.Step(seconds);
    }

    /// <summary>Saves the picture as it is now.</summary>
    public unsafe void Screenshot(string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        Rlgl.DrawRenderBatchActive();
        var (width, height) = ((int)Size.X, (int)Size.Y);
        var image = new Image
        {
            Data = Rlgl.ReadScreenPixels(width, height),
            Width = width,
            Height = height,
            Mipmaps = 1,
            Format = PixelFormat.UncompressedR8G8B8A8,
        };
        Raylib.ExportImage(image, Path.GetFullPath(path));
        Raylib.UnloadImage(image);
    }

    public void Dispose()
    {
        drawing.Dispose();
        devices.Dispose();
        waker.Dispose();
        renderer.Dispose();
        Raylib.CloseWindow();
    }

    private static Vector2 Size => new(Math.Max(1, Raylib.GetRenderWidth()), Math.Max(1, Raylib.GetRenderHeight()));

    private static void Open(WindowOptions options)
    {
        DisplayCheck.Run();
        Raylib.SetTraceLogLevel(TraceLogLevel.None);
        var flags = ConfigFlags.ResizableWindow | ConfigFlags.HighDpiWindow | ConfigFlags.AlwaysRunWindow;
        Raylib.SetConfigFlags(options.WaitsForScreen ? flags | ConfigFlags.VSyncHint : flags);
        Raylib.InitWindow(options.Width, options.Height, options.Title);
        if (!Raylib.IsWindowReady())
            throw new WindowException("No window with OpenGL 3.3 can be opened. A newer graphics driver may help.");

        Raylib.SetExitKey(KeyboardKey.Null);

        // Where the desktop enlarges everything, the pointer would be scaled by the window's first size for ever.
        Raylib.SetMouseScale(1, 1);
        Raylib.SetWindowMinSize(640, 360);
        if (options.IsFullscreen)
            Raylib.ToggleBorderlessWindowed();
    }

    private void Draw()
    {
        if (Raylib.IsWindowMinimized())
        {
            // Nothing waits for a screen that shows nothing: the world goes on without using up a core.
            devices.CountClicks();
            Raylib.PollInputEvents();
            Thread.Sleep(10);
            return;
        }

        waker.Wake(Raylib.GetTime());
        var start = Stopwatch.GetTimestamp();
        Raylib.BeginDrawing();
        try
        {
            DrawWorld();
            // Afterwards, so that slow computers too see each flash once.
            world.View.Sparks.Advance(world.Clock.Delta);
            Cost = renderer.Cost with { Milliseconds = Stopwatch.GetElapsedTime(start).TotalMilliseconds };
            Drawn?.Invoke();
        }
        finally
        {
            // It reads the keyboard too: without it nobody could close the window.
            devices.CountClicks();
            Raylib.EndDrawing();
        }
    }

    /// <summary>A driver that refuses a quality gets the next lower one.</summary>
    private void DrawWorld()
    {
        var view = world.View;
        try
        {
            renderer.Draw(view, Size, world.Clock.Time);
        }
        catch (WindowException error) when (view.Quality > 0)
        {
            view.Quality--;
            world.Log.Warning($"{error.Message} The picture's quality is now {view.Quality}.");
        }
        catch (WindowException error)
        {
            world.Log.Error(error.Message);
            world.Quit(exitCode: 1);
        }
    }
}
