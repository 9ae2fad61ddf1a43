using System.Runtime.CompilerServices;
using Borvane.Engine;
using Borvane.Network;

namespace Borvane.Tests;

/// <summary>What the packets of a test go over.</summary>
public enum TransportKind
{
    /// <summary>The test's own clock, and a line as bad as it wants.</summary>
    Memory,

    /// <summary>The true one, on this machine.</summary>
    Datagram,

    /// <inheritdoc cref="Datagram"/>
    Websocket,
}

/// <summary>A server and its clients as worlds of one process, stepped in turn.</summary>
public abstract class LinkedWorlds(LinkConditions? conditions, TransportKind transport = TransportKind.Memory) : IDisposable
{
    private const double Frame = 1 / 60.0;
    private const int MostLastWords = 30;

    private readonly MemoryNetwork line = new(conditions);
    private readonly List<World> worlds = [];
    private readonly Queue<string> lastWords = [];

    /// <summary>Seconds since the beginning.</summary>
    public double Time => line.Time;

    /// <summary>Errors and exceptions of all worlds; a sound match has none.</summary>
    public List<string> Troubles { get; } = [];

    protected TransportSet Transports => transport == TransportKind.Memory
        ? new() { Listening = () => [line.NewTransport()], Datagram = line.NewTransport }
        : new() { BindAddress = "127.0.0.1" };

    public void Step()
    {
        StepServer();
        StepClients();

        // Threads of their own read and write it, and need a moment for each frame.
        if (transport == TransportKind.Websocket)
            Thread.Sleep(1);
    }

    /// <summary>The server's half of a step, for those who measure it.</summary>
    public void StepServer()
    {
        line.Time += Frame;
        worlds[0].Step(Frame);
    }

    public void StepClients()
    {
        for (var i = 1; i < worlds.Count; i++)
            worlds[i].Step(Frame);
    }

    public void Run(double seconds)
    {
        for (var end = line.Time + seconds; line.Time < end - Frame / 2;)
            Step();
    }

    /// <param name="text">The condition as the test wrote it.</param>
    public void RunUntil(Func<bool> condition, double atMost = 20, [CallerArgumentExpression(nameof(condition))] string text = "")
    {
        for (var end = line.Time + atMost; !condition();)
        {
            if (line.Time >= end)
                throw new TimeoutException($"Within {atMost} s it never came true: {text}\n{string.Join('\n', lastWords)}");

            Step();
        }
    }

    public void Dispose()
    {
        for (var i = worlds.Count - 1; i >= 0; i--)
            worlds[i].Dispose();

        GC.SuppressFinalize(this);
    }

    /// <summary>The first world is the server's.</summary>
    protected World Add(WorldOptions options)
    {
        var world = new World(options);
        worlds.Add(world);
        world.Log.Written += entry =>
        {
            lastWords.Enqueue(entry.Text);
            if (lastWords.Count > MostLastWords)
                lastWords.Dequeue();

            if (entry.Level >= LogLevel.Error)
                Troubles.Add(entry.Text);
        };
        return world;
    }
}
