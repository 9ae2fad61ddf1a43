using Borvane.Engine;
using Borvane.Network;

namespace Borvane.Tests;

/// <summary>A server and its clients, with only the templates and scenes of a test.</summary>
public class TestMatch : LinkedWorlds
{
    private const int Port = 7000;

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
        : base(new LinkConditions(roundTrip, loss, jitter, duplicates))
    {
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
            // Clients connect one after the other, so that their ids are their indices in the list.
            var client = AddClient();
            RunUntil(() => client.Client.Connection is { IsAuthenticated: true });
        }
    }

    public NetworkManager Server { get; }

    public IReadOnlyList<NetworkManager> Clients => clients;

    public NetworkManager AddClient()
    {
        var client = NewNetwork(isServer: false);
        clients.Add(client);
        client.World.Run(() => client.Client.Start("server", Port));
        return client;
    }

    /// <summary>Returns the same component in another world.</summary>
    public static T On<T>(NetworkManager peer, NetworkComponent component)
        where T : NetworkComponent =>
        (T)peer.Objects.Spawned[(short)component.ObjectId].Components[component.ComponentIndex];

    private NetworkManager NewNetwork(bool isServer) => Add(options(isServer)).Run(() =>
        World.Current.Place(new SceneObject("network")).Add(prepare(new NetworkManager { Templates = templates, Transports = Transports })));
}
