using System.Collections.Concurrent;

namespace Borvane.Engine;

/// <summary>
/// One running program: its objects, scenes, clock, log and settings. A process normally has one, a test several.
/// </summary>
public sealed partial class World : IDisposable
{
    [ThreadStatic]
    private static World? current;

    private readonly ConcurrentQueue<Action> posted = new();
    private readonly WorldContext context;
    private bool isDisposed;

    public World(WorldOptions? options = null)
    {
        Options = options ?? new WorldOptions();
        context = new WorldContext(this);
        Clock = new Clock(Options);
        Log = new Log(Clock, Options.LogToConsole);
        Scheduler = new WorldScheduler(this);
        Ticks = new TickLoop(this);
        Updates = new Pulse<float>(this);
        Animations = new Pulse<float>(this);
        LateUpdates = new Pulse<float>(this);
        ViewUpdates = new Pulse<float>(this);
        Drawing = new Pulse<float>(this);
        Objects = new ObjectLife(this);
        Scenes = new SceneList(this);
        Shapes = new ShapeSpace(Log);
        Ticks.Triggering.Add(_ => Shapes.EvaluateTriggers(), Shapes);
        Assets = new AssetStore(Options.Content, Options.Templates, Options.Sounds, Post);
        Screens = new ScreenList(this);
    }

    /// <summary>The world being stepped on this thread.</summary>
    public static World Current => current
        ?? throw new InvalidOperationException("No world is running on this thread: call this from game code, or inside world.Run(...).");

    public static World? CurrentOrNone => current;

    public WorldOptions Options { get; }

    public Log Log { get; }

    public Clock Clock { get; }

    /// <summary>Timers and delays on this world's clock and thread.</summary>
    public WorldScheduler Scheduler { get; }

    public TickLoop Ticks { get; }

    public SceneList Scenes { get; }

    // Loaded when first used, because the log may not have its file before.
    public StoredSettings Settings => field ??= new(Options.DataFolder, Log);

    /// <summary>Like the settings, in a file that only this user may read.</summary>
    public StoredSettings Secrets => field ??= new(Options.DataFolder, Log, "secrets.json", isSecret: true);

    /// <summary>All solid shapes and triggers.</summary>
    public ShapeSpace Shapes { get; }

    /// <summary>The content that designers edit, and the texts that belong to it.</summary>
    public AssetStore Assets { get; }

    /// <summary>Raised each frame, after the components' own updates.</summary>
    public Pulse<float> Updates { get; }

    /// <summary>Raised each frame for tweens, timelines and animators, between the updates and the late updates.</summary>
    public Pulse<float> Animations { get; }

    /// <summary>Raised each frame, after the components' own late updates.</summary>
    public Pulse<float> LateUpdates { get; }

    /// <summary>Raised each frame, for cameras first, then for everything whose place depends on a camera.</summary>
    public Pulse<float> ViewUpdates { get; }

    /// <summary>Raised each frame for the window to draw. A world without a window has no handlers here.</summary>
    public Pulse<float> Drawing { get; }

    /// <summary>Raised before any object is destroyed. A handler may block for a moment.</summary>
    public event Action? Quitting;

    /// <summary>True once the program was asked to end; its loop then disposes the world.</summary>
    public bool IsQuitting { get; private set; }

    internal ObjectLife Objects { get; }

    internal ScreenList Screens { get; }

    /// <summary>Runs one frame.</summary>
    public void Step(double seconds)
    {
        ObjectDisposedException.ThrowIf(isDisposed, this);
        var entered = Enter();
        try
        {
            Clock.Advance(seconds);
            Input.Advance(Clock.Delta);
            RunPosted();
            Scheduler.RunDue();
            Ticks.Run(seconds);

            var delta = Clock.Delta;
            Objects.RunStarts();
            Objects.RunUpdates();
            Updates.Raise(delta);
            Animations.Raise(delta);
            Objects.RunLateUpdates();
            LateUpdates.Raise(delta);
            ViewUpdates.Raise(delta);
            Screens.Show();
            Drawing.Raise(delta);
            Objects.DestroyMarked();
        }
        finally
        {
            entered.Leave();
        }
    }

    /// <summary>Makes this the current world for a call, without running a frame.</summary>
    public void Run(Action action)
    {
        var entered = Enter();
        try
        {
            action();
        }
        finally
        {
            entered.Leave();
        }
    }

    /// <inheritdoc cref="Run(Action)"/>
    public T Run<T>(Func<T> function)
    {
        var entered = Enter();
        try
        {
            return function();
        }
        finally
        {
            entered.Leave();
        }
    }

    /// <summary>Schedules an action from any thread. It runs at the start of the next frame.</summary>
    public void Post(Action action) => posted.Enqueue(action);

    /// <summary>The exit code of the program: 0 when all went well.</summary>
    public int ExitCode { get; private set; }

    /// <summary>Asks the program to end after this frame.</summary>
    public void Quit() => IsQuitting = true;

    /// <summary>Asks the program to end because something went wrong.</summary>
    public void Quit(int exitCode)
    {
        IsQuitting = true;
        ExitCode = exitCode;
    }

    public void Dispose()
    {
        if (isDisposed)
            return;

        IsQuitting = true;
        Run(() =>
        {
            Log.Tell(Quitting, static quitting => quitting());

            Scenes.UnloadAll();
            Objects.DestroyMarked();
            EndServices();
        });
        isDisposed = true;
        Settings.Save();
        Log.Dispose();
    }

    private void EndServices()
    {
        foreach (var slot in locals)
            Log.Guard(() => (slot as IDisposable)?.Dispose(), this);
    }

    private void RunPosted()
    {
        // Runs only what was waiting when the frame began: an await that completes at once would add actions without end.
        for (var waiting = posted.Count; waiting > 0 && posted.TryDequeue(out var action); waiting--)
            Log.Guard(action, this);
    }

    private Entered Enter()
    {
        var entered = new Entered(current, SynchronizationContext.Current);
        current = this;
        SynchronizationContext.SetSynchronizationContext(context);
        return entered;
    }

    private readonly struct Entered(World? outer, SynchronizationContext? outerContext)
    {
        public void Leave()
        {
            current = outer;
            SynchronizationContext.SetSynchronizationContext(outerContext);
        }
    }

    private sealed class WorldContext(World world) : SynchronizationContext
    {
        public override void Post(SendOrPostCallback callback, object? state) => world.Post(() => callback(state));

        public override void Send(SendOrPostCallback callback, object? state) => world.Run(() => callback(state));
    }
}
