namespace Borvane.Engine;

/// <summary>Cuts frames into the game's even steps. Without a rate each frame is one step of the frame's length.</summary>
public sealed class TickLoop(World world)
{
    private const int MostAtOnce = 10;
    private double owed;

    /// <summary>Once a frame, before its ticks: what the network brought.</summary>
    public Pulse<double> Receiving { get; } = new(world);

    /// <summary>The simulation. Each stream gives the tick's length in seconds.</summary>
    public Pulse<double> Ticked { get; } = new(world);

    /// <summary>Who entered and who left, between the tick and the post-tick handlers.</summary>
    public Pulse<double> Triggering { get; } = new(world);

    public Pulse<double> PostTicked { get; } = new(world);

    /// <summary>What changed goes out.</summary>
    public Pulse<double> Sending { get; } = new(world);

    /// <summary>Ticks a second; 0 without a network clock.</summary>
    public double Rate { get; set; }

    /// <summary>A factor on time that a client uses to stay in step with its server.</summary>
    public double Speed { get; set; } = 1;

    /// <summary>Counts from 1; 0 means none yet.</summary>
    public uint Tick { get; private set; }

    /// <summary>What arrives can't wait for the next tick: frames come between, and read it.</summary>
    public bool IsFlooded { get; set; }

    /// <summary>Seconds that a tick lasts.</summary>
    public double TickDelta => Rate > 0 ? 1 / Rate : world.Clock.Delta;

    /// <summary>How far time has gone from the last tick to the next, 0 to 1.</summary>
    public double Fraction => Rate > 0 ? Math.Clamp(owed * Rate, 0, 1) : 0;

    /// <summary>Begins a new count, as each match does.</summary>
    public void Restart(uint tick = 0)
    {
        Tick = tick;
        owed = 0;
    }

    internal void Run(double seconds)
    {
        Receiving.Raise(seconds);
        if (Rate <= 0)
        {
            RunTick(seconds);
            return;
        }

        owed = Math.Min(owed + seconds * Speed, MostAtOnce / Rate);
        // A hair of tolerance: thirty steps of a thirtieth make thirty ticks.
        while (Rate > 0 && owed >= 1 / Rate - 1e-9)
        {
            owed = Math.Max(0, owed - 1 / Rate);
            RunTick(1 / Rate);
        }
    }

    private void RunTick(double length)
    {
        Tick++;
        Ticked.Raise(length);
        Triggering.Raise(length);
        PostTicked.Raise(length);
        Sending.Raise(length);
    }
}
