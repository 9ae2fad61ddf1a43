using System.Runtime.CompilerServices;
using Borvane.Engine;
using Borvane.Network;

namespace Borvane.Tests;

/// <summary>The transport of a test.</summary>
public enum TransportKind
{
    /// <summary>In memory: with simulated time, delay and packet loss.</summary>
    Memory,

    /// <summary>The real transport, on the loopback interface.</summary>
    Datagram,

    /// <inheritdoc cref="Datagram"/>
    Websocket,
}

/// <summary>A server and its clients as worlds in one process, which are stepped in turn.</summary>
public abstract class LinkedWorlds(LinkConditions? conditions, TransportKind transport = TransportKind.Memory) : IDisposable
{
    private const double Frame = 1 / 60.0;
    private const int MostLogLines = 30;

    private readonly MemoryNetwork network = new(conditions);
    private readonly List<World> worlds = [];
    private readonly Queue<string> lastLogLines = [];

    /// <summary>Seconds since the start.</summary>
    public double Time => network.Time;

    /// <summary>Errors and exceptions of all worlds. Tests expect it to be empty.</summary>
    public List<string> Errors { get; } = [];

    protected TransportSet Transports => transport == TransportKind.Memory
        ? new() { Listening = () => [network.NewTransport()], Datagram = network.NewTransport }
        : new() { BindAddress = "127.0.0.1" };

    public void Step()
    {
        StepServer();
        StepClients();

        // Websockets are served by other threads, which need some real time for each frame.
        if (transport == TransportKind.Websocket)
            Thread.Sleep(1);
    }

    /// <summary>Steps only the server, for measurements and to simulate clients that hang.</summary>
    public void StepServer()
    {
        network.Time += Frame;
        worlds[0].Step(Frame);
    }

    public void StepClients()
    {
        for (var i = 1; i < worlds.Count; i++)
            worlds[i].Step(Frame);
    }

    public void Run(double seconds)
    {
        for (var end = network.Time + seconds; network.Time < end - Frame / 2;)
            Step();
    }

    /// <param name="text">The source text of the condition, for the error message.</param>
    public void RunUntil(Func<bool> condition, double atMost = 20, [CallerArgumentExpression(nameof(condition))] string text = "")
    {
        for (var end = network.Time + atMost; !condition();)
        {
            if (network.Time >= end)
                throw new TimeoutException($"Not true within {atMost} s: {text}\n{string.Join('\n', lastLogLines)}");

            Step();
        }
    }

    public void Dispose()
    {
        for (var i = worlds.Count - 1; i >= 0; i--)
            worlds[i].Dispose();

        GC.SuppressFinalize(this);
    }

    /// <summary>Adds a world. The first one is the server.</summary>
    protected World Add(WorldOptions options)
    {
        var world = new World(options);
        worlds.Add(world);
        world.Log.Written += entry =>
        {
            lastLogLines.Enqueue(entry.Text);
            if (lastLogLines.Count > MostLogLines)
                lastLogLines.Dequeue();

            if (entry.Level >= LogLevel.Error)
                Errors.Add(entry.Text);
        };
        return world;
    }
}
