using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Borvane.Engine;
using Raylib_cs;

namespace Borvane.Desktop;

/// <summary>
/// The sound card, which takes its samples on a thread of its own. Without one, or when it goes, the game is silent and goes on.
/// One a process.
/// </summary>
public sealed class SoundDevice : IDisposable
{
    private const int Channels = 2;

    /// <summary>Seconds without a request for samples after which it is gone. On a busy computer a new one may take its time.</summary>
    private const double Patience = 3;

    /// <summary>A driver that stands in for a card may ask far too fast, and would eat a core. A real one fills its buffer first.</summary>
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

    /// <summary>It opens while the game starts.</summary>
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

        // The library waits for ever for a card that is gone.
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

        // The first block is compiled here, not while a card waits for it.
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

    /// <summary>Once a frame: whether it still takes samples, and as fast as they sound.</summary>
    private void Watch(float delta)
    {
        // Until then every core is needed for the picture.
        if (!isMaking && world.View.MainCamera is not null)
        {
            isMaking = true;
            world.Options.Sounds.MakeInBackground((sound, error) => world.Log.Warning($"The sound '{sound}' can't be made: {error.Message}"));
        }

        // Both clocks: frames are shorter than they took where the game stood still, and the first one may be longer.
        waited += delta;
        var passed = Stopwatch.GetElapsedTime(checkedAt).TotalSeconds;
        if (!world.Sound.IsHeard || waited < Patience || passed < Patience)
            return;

        var heard = world.Sound.Time - soundAt;
        BeginCheck();
        if (heard > 0 && heard < passed * FastestClock + LongestBuffer)
            return;

        world.Log.Info("The sound card is gone: the game goes on without sound.");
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
