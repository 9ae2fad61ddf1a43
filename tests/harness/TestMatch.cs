using Borvane.Engine;
using Borvane.Network;

namespace Borvane.Tests;

/// <summary>A server and its clients as worlds of one process, stepped in turn, over a line as bad as the test wants.</summary>
public class TestMatch : IDisposable
{
    private const int Port = 7000;
    private const double Frame = 1 / 60.0;

    private readonly MemoryNetwork line;
    private readonly Func<bool, WorldOptions> options;
    private readonly Func<NetworkManager, NetworkManager> prepare;
    private readonly IReadOnlyList<Template> templates;
    private readonly List<NetworkManager> clients = [];

    public TestMatch(
        int clients = 1,
        double roundTrip = 0,
        double loss = 0,
        double jitter = 0,
        double duplicates = 0,
        IReadOnlyList<Template>? templates = null,
        IReadOnlyList<SceneTemplate>? scenes = null,
        Func<NetworkManager, NetworkManager>? prepare = null,
        AssetCatalogue? content = null)
    {
        line = new MemoryNetwork(new LinkConditions(roundTrip, loss, jitter, duplicates));
        this.templates = templates ?? [];
        this.prepare = prepare ?? (network => network);
        options = isServer => new WorldOptions
        {
            Content = content ?? AssetCatalogue.Empty,
            Scenes = scenes ?? [],
            Templates = this.templates,
            HasGraphics = !isServer,
            Seed = 1,
        };
        Server = NewNetwork(isServer: true);
        Server.World.Run(() => Server.Server.Start(Port));
        for (var i = 0; i < clients; i++)
        {
            // One after the other, so that a client's id is its place in the list.
            var client = AddClient();
            RunUntil(() => client.Client.Connection is { IsAuthenticated: true });
        }
    }

    public NetworkManager Server { get; }

    public IReadOnlyList<NetworkManager> Clients => clients;

    /// <summary>Errors and exceptions of all worlds; a sound match has none.</summary>
    public List<string> Troubles { get; } = [];

    public NetworkManager AddClient()
    {
        var client = NewNetwork(isServer: false);
        clients.Add(client);
        client.World.Run(() => client.Client.Start("server", Port));
        return client;
    }

    public void Step()
    {
        StepServer();
        StepClients();
    }

    /// <summary>The server's half of a step, for those who measure it.</summary>
    public void StepServer()
    {
        line.Time += Frame;
        Server.World.Step(Frame);
    }

    public void StepClients()
    {
        foreach (var client in clients)
            client.World.Step(Frame);
    }

    public void Run(double seconds)
    {
        for (var end = line.Time + seconds; line.Time < end - Frame / 2;)
            Step();
    }

    public void RunUntil(Func<bool> condition, double atMost = 10)
    {
        for (var end = line.Time + atMost; !condition();)
        {
            if (line.Time >= end)
                throw new TimeoutException($"It did not happen within {atMost} s.\n{string.Join('\n', Troubles)}");

            Step();
        }
    }

    /// <summary>The same object in another world.</summary>
    public static T On<T>(NetworkManager peer, NetworkComponent component)
        where T : NetworkComponent =>
        (T)peer.Objects.Spawned[(short)component.ObjectId].Components[component.ComponentIndex];

    public void Dispose()
    {
        foreach (var client in clients)
            client.World.Dispose();

        Server.World.Dispose();
        GC.SuppressFinalize(this);
    }

    private NetworkManager NewNetwork(bool isServer)
    {
        var world = new World(options(isServer));
        world.Log.Written += entry =>
        {
            if (entry.Level >= LogLevel.Error)
                Troubles.Add(entry.Text);
        };
        return world.Run(() => world.Place(new SceneObject("network")).Add(prepare(new NetworkManager
        {
            Templates = templates,
            Transports = new TransportSet { Listening = () => [line.NewTransport()], Datagram = line.NewTransport },
        })));
    }
}
