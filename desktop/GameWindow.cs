using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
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

    /// <summary>Whether to wait for the screen's refresh (vsync), which avoids tearing.</summary>
    public bool WaitsForScreen { get; init; } = true;
}

/// <summary>The cost of a frame: draw calls and triangles of the scene and its shadows, and the time to submit them.</summary>
public readonly record struct PictureCost(int Draws, int Triangles, double Milliseconds);

/// <summary>
/// The game's window: passes the player's input to the world, steps it, and draws it. Only one can exist in a process.
/// </summary>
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

    /// <param name="findWorld">Called once the window is open, so that both can be created in parallel.</param>
    public GameWindow(Func<World> findWorld, WindowOptions? options = null)
    {
        Open(options ?? new WindowOptions());
        renderer = new Renderer();
        world = findWorld();
        devices = new WindowDevices(world.Input);
        world.Clipboard = new WindowClipboard();
        drawing = world.Drawing.Add(_ => Draw(), this);
    }

    /// <summary>The cost of the last frame.</summary>
    public PictureCost Cost { get; private set; }

    /// <summary>Raised when a frame is finished, before it is shown: the time for a <see cref="Screenshot"/>.</summary>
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

    /// <summary>Runs one frame: reads the input, steps the world and draws it.</summary>
    public void Step(double seconds)
    {
        world.View.ScreenSize = Size;
        devices.Read(Size);
        if (devices.AsksForFullscreen)
            IsFullscreen = !IsFullscreen;

        world.Step(seconds);
    }

    /// <summary>Saves the current frame as an image.</summary>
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

    private static unsafe void Open(WindowOptions options)
    {
        DisplayCheck.Run();
        Raylib.SetTraceLogCallback(&EndWithoutOpenGL);
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        var flags = ConfigFlags.ResizableWindow | ConfigFlags.HighDpiWindow | ConfigFlags.AlwaysRunWindow;
        Raylib.SetConfigFlags(options.WaitsForScreen ? flags | ConfigFlags.VSyncHint : flags);
        Raylib.InitWindow(options.Width, options.Height, options.Title);
        Raylib.SetTraceLogLevel(TraceLogLevel.None);
        Raylib.SetExitKey(KeyboardKey.Null);

        // On desktops with scaling, the library would otherwise keep scaling the pointer by the window's initial size.
        Raylib.SetMouseScale(1, 1);
        Raylib.SetWindowMinSize(640, 360);

        // On scaled desktops, leaving the full screen would otherwise restore a smaller window. Only macOS has sizes in points.
        if (!OperatingSystem.IsMacOS())
            Raylib.SetWindowSize((int)Size.X, (int)Size.Y);

        if (options.IsFullscreen)
            Raylib.ToggleBorderlessWindowed();
        else if (OperatingSystem.IsWindows() && IsTooLargeForScreen())
            Raylib.MaximizeWindow();
    }

    /// <summary>Ends the program when OpenGL can't be set up: the window library logs that, and crashes right afterwards.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static unsafe void EndWithoutOpenGL(int level, sbyte* text, sbyte* values)
    {
        const string error = "GLFW: Error";
        var said = Logging.GetLogMessage((nint)text, (nint)values);
        if (!said.StartsWith(error, StringComparison.Ordinal) || !said[error.Length..].Contains("GL", StringComparison.Ordinal))
            return;

        // An exception can't pass through the library's code.
        Console.Error.WriteLine("No window with OpenGL 3.3 can be opened. A newer graphics driver may help.");
        Environment.Exit(1);
    }

    /// <summary>Whether the window doesn't fit on the screen: Windows would hide its title bar and its lower end.</summary>
    private static bool IsTooLargeForScreen()
    {
        const float roomForBars = 0.9f;
        var monitor = Raylib.GetCurrentMonitor();
        return Size.X > Raylib.GetMonitorWidth(monitor) || Size.Y > Raylib.GetMonitorHeight(monitor) * roomForBars;
    }

    private void Draw()
    {
        if (Raylib.IsWindowMinimized())
        {
            // A minimized window doesn't wait for the screen, so the loop would use a whole core.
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
            // Advanced after drawing, so that each flash is drawn at least once at low frame rates.
            world.View.Sparks.Advance(world.Clock.Delta);
            Cost = renderer.Cost with { Milliseconds = Stopwatch.GetElapsedTime(start).TotalMilliseconds };
            Drawn?.Invoke();
        }
        finally
        {
            // EndDrawing also polls the input: without it the window couldn't be closed.
            devices.CountClicks();
            Raylib.EndDrawing();
        }
    }

    /// <summary>Draws the world. Lowers the quality when the driver fails at the current one.</summary>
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
            world.Log.Warning($"{error.Message} The picture quality is now {view.Quality}.");
        }
        catch (WindowException error)
        {
            world.Log.Error(error.Message);
            world.Quit(exitCode: 1);
        }
    }
}
