namespace Borvane.Engine;

/// <summary>Runs the game in ticks of equal length, whatever the frame rate. Without a rate, each frame is one tick.</summary>
public sealed class TickLoop(World world)
{
    private const int MostAtOnce = 10;
    private double owed;

    /// <summary>Raised once a frame, before its ticks, to read what has arrived from the network.</summary>
    public Pulse<double> Receiving { get; } = new(world);

    /// <summary>Raised for the simulation. This event and those below pass the length of the tick in seconds.</summary>
    public Pulse<double> Ticked { get; } = new(world);

    /// <summary>Raised to evaluate triggers, between the tick and the post-tick handlers.</summary>
    public Pulse<double> Triggering { get; } = new(world);

    public Pulse<double> PostTicked { get; } = new(world);

    /// <summary>Raised to send what has changed.</summary>
    public Pulse<double> Sending { get; } = new(world);

    /// <summary>Ticks a second; 0 without a network clock.</summary>
    public double Rate { get; set; }

    /// <summary>The factor by which a client speeds up or slows down its ticks to stay in step with its server.</summary>
    public double Speed { get; set; } = 1;

    /// <summary>Counts from 1; 0 means none yet.</summary>
    public uint Tick { get; private set; }

    /// <summary>
    /// Whether so much arrives that it can't wait for the next tick. There are then frames between the ticks, which read it.
    /// </summary>
    public bool IsFlooded { get; set; }

    /// <summary>Seconds that a tick lasts.</summary>
    public double TickDelta => Rate > 0 ? 1 / Rate : world.Clock.Delta;

    /// <summary>How far time has gone from the last tick to the next, 0 to 1.</summary>
    public double Fraction => Rate > 0 ? Math.Clamp(owed * Rate, 0, 1) : 0;

    /// <summary>Restarts the count of ticks, as each match does.</summary>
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
        // With a small tolerance, so that rounding doesn't cost a tick: thirty frames of 1/30 s have to make thirty ticks.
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
