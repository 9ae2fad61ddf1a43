using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Borvane.Engine;
using Raylib_cs;

namespace Borvane.Desktop;

/// <summary>
/// Plays the world's sound on the sound card, which requests samples on its own thread. If there is none, or it disappears, the
/// game goes on in silence. Only one can exist in a process.
/// </summary>
public sealed class SoundDevice : IDisposable
{
    private const int Channels = 2;

    /// <summary>
    /// Seconds without a request for samples after which the card counts as gone. On a busy computer a new one may take a while.
    /// </summary>
    private const double Patience = 3;

    /// <summary>
    /// The highest accepted speed of the sound clock relative to real time. A dummy driver may request samples far too fast and
    /// use a whole core. Real cards do so only at the start, to fill their buffer.
    /// </summary>
    private const double FastestClock = 2;

    /// <inheritdoc cref="FastestClock"/>
    private const double LongestBuffer = 1;

    private static readonly TimeSpan LongestClosing = TimeSpan.FromSeconds(1);

    private static SoundStage? stage;

    private readonly World world;
    private readonly IDisposable watching;
    private Task work;
    private AudioStream stream;
    private long checkedAt;
    private double soundAt;
    private double waited;
    private bool isMaking;

    /// <summary>Opens the sound card in the background.</summary>
    public SoundDevice(World world)
    {
        this.world = world;
        stage = world.Sound;
        watching = world.Updates.Add(delta => Watch(delta), this);
        work = Task.Run(Open);
    }

    public void Dispose()
    {
        watching.Dispose();
        if (world.Sound.IsHeard)
            Leave();

        // Limited, because the library waits forever for a card that is gone.
        work.Wait(LongestClosing);
        stage = null;
    }

    private unsafe void Open()
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.None);
        QuietAlsa.Begin();
        Raylib.InitAudioDevice();
        if (!Raylib.IsAudioDeviceReady())
        {
            world.Post(() => world.Log.Info("There is no sound card: the game is silent."));
            return;
        }

        // Renders once in advance, so that the code is compiled before the card waits for it.
        world.Sound.Render(new float[Channels]);
        stream = Raylib.LoadAudioStream(SoundStage.Rate, 32, Channels);
        Raylib.SetAudioStreamCallback(stream, &Fill);
        Raylib.PlayAudioStream(stream);
        world.Post(() =>
        {
            world.Sound.IsHeard = true;
            BeginCheck();
        });
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static unsafe void Fill(void* samples, uint frames) => stage?.Render(new Span<float>(samples, (int)frames * Channels));

    /// <summary>Checks each frame whether the card still requests samples, and at a plausible speed.</summary>
    private void Watch(float delta)
    {
        // Starts when the first scene is visible, as loading it needs every core.
        if (!isMaking && world.View.MainCamera is not null)
        {
            isMaking = true;
            world.Options.Sounds.MakeInBackground((sound, error) => world.Log.Warning($"The sound '{sound}' can't be made: {error.Message}"));
        }

        // Both clocks have to agree: game time is limited for each frame, so it lags behind when the game stalls, and the first
        // frame may be longer than the time since the last check.
        waited += delta;
        var passed = Stopwatch.GetElapsedTime(checkedAt).TotalSeconds;
        if (!world.Sound.IsHeard || waited < Patience || passed < Patience)
            return;

        var heard = world.Sound.Time - soundAt;
        BeginCheck();
        if (heard > 0 && heard < passed * FastestClock + LongestBuffer)
            return;

        world.Log.Info("The sound card has stopped working: the game continues without sound.");
        Leave();
    }

    private void BeginCheck()
    {
        waited = 0;
        checkedAt = Stopwatch.GetTimestamp();
        soundAt = world.Sound.Time;
    }

    private void Leave()
    {
        world.Sound.IsHeard = false;
        work = Task.Run(() =>
        {
            Raylib.UnloadAudioStream(stream);
            Raylib.CloseAudioDevice();
        });
    }
}
