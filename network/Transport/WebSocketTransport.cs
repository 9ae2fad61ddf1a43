using System.Buffers;
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Net.WebSockets;

namespace Borvane.Network;

/// <summary>Sends packets over a WebSocket, for networks that let nothing else through. TCP resends lost ones.</summary>
public sealed class WebSocketTransport(bool isSecure = false) : Transport
{
    private const int LargestFromClient = 64 * 1024;
    private const int LargestFromServer = 1 << 24;

    // A silent peer is pinged after this time, and has the same time to answer: it counts as disconnected within ten seconds.
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(4);

    private readonly ConcurrentQueue<WebSocketEvent> events = new();
    private readonly ConcurrentDictionary<WebSocketLink, bool> links = new();
    private readonly Doorway doorway = new();
    private TcpListener? server;
    private CancellationTokenSource stopping = new();

    public override string TypeName => "WebSocket";

    public override bool Listen(int port)
    {
        try
        {
            server = new TcpListener(IPAddress.Parse(BindAddress), port);
            server.Start();
        }
        catch (SocketException)
        {
            server = null;
            return false;
        }

        Port = ((IPEndPoint)server.LocalEndpoint).Port;
        stopping = new CancellationTokenSource();
        _ = Task.Run(() => Accept(server, stopping.Token));
        return true;
    }

    public override void Connect(string host, int port, ReadOnlyMemory<byte> greeting)
    {
        Port = port;
        stopping = new CancellationTokenSource();
        var socket = new ClientWebSocket { Options = { KeepAliveInterval = Patience, KeepAliveTimeout = Patience } };
        var link = new WebSocketLink($"{host}:{port}", socket, events, LargestFromServer);
        var address = new UriBuilder(isSecure ? "wss" : "ws", host, port).Uri;
        _ = Task.Run(async () =>
        {
            try
            {
                await socket.ConnectAsync(address, stopping.Token);
            }
            catch (Exception error) when (error is WebSocketException or OperationCanceledException)
            {
                events.Enqueue(new(WebSocketEventKind.Closed, link));
                return;
            }

            if (!greeting.IsEmpty)
                link.Send(greeting.Span, Channel.Reliable);

            await Serve(link, stopping.Token);
        });
    }

    public override void Poll(ILinkListener listener)
    {
        while (events.TryDequeue(out var next))
        {
            switch (next.Kind)
            {
                case WebSocketEventKind.Opened:
                    listener.Opened(next.Link);
                    break;
                case WebSocketEventKind.Received:
                    next.Link.HasRead();
                    listener.Received(next.Link, next.Buffer.AsSpan(0, next.Length), Channel.Reliable);
                    ArrayPool<byte>.Shared.Return(next.Buffer!);
                    break;
                case WebSocketEventKind.Closed:
                    listener.Closed(next.Link);
                    break;
            }
        }
    }

    public override void Stop()
    {
        stopping.Cancel();
        server?.Stop();
        server = null;
        foreach (var link in links.Keys)
            link.Close();

        Port = 0;
    }

    private async Task Accept(TcpListener from, CancellationToken stop)
    {
        while (!stop.IsCancellationRequested)
        {
            try
            {
                var client = await from.AcceptTcpClientAsync(stop);
                if (doorway.Enter(((IPEndPoint)client.Client.RemoteEndPoint!).Address, client.Dispose) is { } guest)
                    _ = Welcome(client, guest, stop);
                else
                    client.Dispose();
            }
            catch (Exception error) when (error is SocketException or OperationCanceledException or ObjectDisposedException)
            {
                if (stop.IsCancellationRequested)
                    return;
            }
        }
    }

    private async Task Welcome(TcpClient client, Doorway.Guest guest, CancellationToken stop)
    {
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(stop);
        patience.CancelAfter(Patience);
        try
        {
            client.NoDelay = true;
            var stream = client.GetStream();
            if (!await WebSocketGreeting.Answer(stream, patience.Token))
                return;

            var socket = WebSocket.CreateFromStream(
                stream,
                new WebSocketCreationOptions { IsServer = true, KeepAliveInterval = Patience, KeepAliveTimeout = Patience });
            var link = new WebSocketLink(client.Client.RemoteEndPoint!.ToString()!, socket, events, LargestFromClient);
            guest.Link = link;
            await Serve(link, stop);
        }
        catch (Exception error) when (error is IOException or SocketException or OperationCanceledException or ObjectDisposedException)
        {
            // The client has disconnected, or was no WebSocket client.
        }
        finally
        {
            doorway.Leave(guest);
            client.Dispose();
        }
    }

    private async Task Serve(WebSocketLink link, CancellationToken stop)
    {
        links[link] = true;
        events.Enqueue(new(WebSocketEventKind.Opened, link));
        await link.Receive(stop);
        links.TryRemove(link, out _);
        link.Close();
        events.Enqueue(new(WebSocketEventKind.Closed, link));
    }
}
