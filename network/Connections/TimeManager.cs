namespace Borvane.Network;

/// <summary>
/// The ticks of a match. A client counts its own ticks, estimates the server's current tick, and chooses a slightly older one at
/// which it draws other players' objects, interpolated between two of their poses. Local ticks and server ticks are counted
/// separately: never compare them.
/// </summary>
public sealed class TimeManager(NetworkManager network)
{
    /// <summary>The interpolation delay on a connection without jitter, in ticks.</summary>
    private const double LeastViewDelay = 3;

    private const double MostViewDelay = 9;

    /// <summary>After jitter, the delay shrinks by one tick in this many.</summary>
    private const double CalmTicks = 150;

    private const double AskEvery = 0.5;
    private const double FarOff = 10;

    private readonly ByteWriter writer = new(32);
    private double serverTick;
    private double shown;
    private double viewDelay = LeastViewDelay;
    private uint newest;
    private uint newestPoses;
    private double sinceNewest;
    private double sinceAsked;
    private double roundTrip;

    /// <summary>The ticks counted by this process, from 1. On the server this is <see cref="ServerTick"/>.</summary>
    public uint LocalTick => network.World.Ticks.Tick;

    public double TickDelta => network.World.Ticks.TickDelta;

    /// <summary>The server's current tick; on a client an estimate.</summary>
    public uint ServerTick => network.IsServer ? LocalTick : (uint)Math.Max(0, serverTick);

    /// <summary>Milliseconds to the server and back.</summary>
    public int RoundTripTime => (int)roundTrip;

    /// <summary>Seconds since a tick of the server last arrived here.</summary>
    public double Silence => network.IsServer ? 0 : sinceNewest / network.TickRate;

    /// <summary>The server tick at which other players' objects are drawn.</summary>
    public double Shown => network.IsServer ? LocalTick : shown;

    /// <summary>
    /// The moment that the player sees, for the server's lag compensation. Its tick is four higher than the one shown, because
    /// the server goes back three ticks for interpolation and processing, and one for the tick that is running.
    /// </summary>
    public ViewTick ViewTick
    {
        get
        {
            if (network.IsServer)
                return new(LocalTick, 0);

            var ceiling = Math.Ceiling(shown);
            return new((uint)Math.Max(0, ceiling + 4), 100 * (ceiling - shown));
        }
    }

    internal void Restart()
    {
        serverTick = 0;
        shown = 0;
        viewDelay = LeastViewDelay;
        newest = 0;
        newestPoses = 0;
        sinceNewest = 0;
        sinceAsked = AskEvery;
        roundTrip = 0;
    }

    /// <summary>Call this when a packet with a tick of the server has arrived.</summary>
    internal void Heard(uint tick)
    {
        if (newest == 0)
        {
            serverTick = tick;
            shown = tick - viewDelay;
            newestPoses = tick;
        }

        if (tick <= newest)
            return;

        newest = tick;
        sinceNewest = 0;
    }

    /// <summary>Call this when the poses of a tick of the server have arrived.</summary>
    internal void HeardPoses(uint tick)
    {
        Heard(tick);
        newestPoses = Math.Max(newestPoses, tick);
    }

    internal void Advance(double seconds)
    {
        if (network.Client.State != LocalConnectionState.Started || network.Client.Connection is not { IsAuthenticated: true } connection)
            return;

        var ticks = seconds * network.TickRate;
        sinceNewest += ticks;
        serverTick = Follow(serverTick, newest + sinceNewest + roundTrip / 2000 * network.TickRate, ticks);
        Show(Follow(shown, newest + sinceNewest - viewDelay, ticks), ticks);

        sinceAsked += seconds;
        if (sinceAsked < AskEvery)
            return;

        sinceAsked = 0;
        writer.Clear();
        writer.WriteByte((byte)PacketKind.Time);
        writer.WriteDouble(network.World.Clock.Time);
        connection.Send(writer.Written, Channel.Unreliable);
    }

    /// <summary>On the server: sends a client's own time back to it.</summary>
    internal void Answer(Connection connection, ByteReader asked, ByteWriter answer)
    {
        var time = asked.ReadDouble();
        answer.Clear();
        answer.WriteByte((byte)PacketKind.Time);
        answer.WriteDouble(time);
        connection.Send(answer.Written, Channel.Unreliable);
    }

    internal void ReadAnswer(ByteReader reader)
    {
        var trip = (network.World.Clock.Time - reader.ReadDouble()) * 1000;
        if (trip is >= 0 and <= 10_000)
            roundTrip = roundTrip == 0 ? trip : roundTrip * 0.8 + trip * 0.2;
    }

    /// <summary>Late poses raise the interpolation delay at once; it shrinks again slowly.</summary>
    private void Show(double tick, double ticks)
    {
        var wait = newest + sinceNewest - newestPoses;
        viewDelay = Math.Clamp(Math.Max(wait, viewDelay - ticks / CalmTicks), LeastViewDelay, MostViewDelay);
        shown = Math.Min(tick, newest);
    }

    /// <summary>Advances evenly and closes small gaps slowly, so that jitter does not show. Jumps over wide gaps.</summary>
    private static double Follow(double value, double target, double ticks)
    {
        value += ticks;
        var gap = target - value;
        return Math.Abs(gap) > FarOff ? target : value + Math.Clamp(gap * 0.05, -0.1, 0.1) * Math.Min(1, ticks * 2);
    }
}
