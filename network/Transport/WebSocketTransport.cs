using System.Buffers;
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Net.WebSockets;

namespace Borvane.Network;

/// <summary>Packets over a websocket, for networks that let nothing else through. Nothing is lost here, so nothing is resent.</summary>
public sealed class WebSocketTransport(bool isSecure = false) : Transport
{
    private const int LargestMessage = 1 << 20;
    private const int MostWaiting = 20_000;
    private readonly ConcurrentQueue<Event> events = new();
    private readonly ConcurrentDictionary<SocketLink, bool> links = new();
    private TcpListener? server;
    private CancellationTokenSource stopping = new();

    private enum EventKind
    {
        Opened,
        Received,
        Closed,
    }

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

    public override void Connect(string host, int port)
    {
        Port = port;
        stopping = new CancellationTokenSource();
        var socket = new ClientWebSocket();
        var link = new SocketLink($"{host}:{port}", socket, this);
        var address = new UriBuilder(isSecure ? "wss" : "ws", host, port).Uri;
        _ = Task.Run(async () =>
        {
            try
            {
                await socket.ConnectAsync(address, stopping.Token);
            }
            catch (Exception error) when (error is WebSocketException or OperationCanceledException)
            {
                events.Enqueue(new(EventKind.Closed, link, null, 0));
                return;
            }

            await Serve(link, stopping.Token);
        });
    }

    public override void Poll(ILinkListener listener)
    {
        while (events.TryDequeue(out var next))
        {
            switch (next.Kind)
            {
                case EventKind.Opened:
                    listener.Opened(next.Link);
                    break;
                case EventKind.Received:
                    listener.Received(next.Link, next.Buffer.AsSpan(0, next.Length), Channel.Reliable);
                    ArrayPool<byte>.Shared.Return(next.Buffer!);
                    break;
                case EventKind.Closed:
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
                _ = Welcome(client, stop);
            }
            catch (Exception error) when (error is SocketException or OperationCanceledException or ObjectDisposedException)
            {
                if (stop.IsCancellationRequested)
                    return;
            }
        }
    }

    private async Task Welcome(TcpClient client, CancellationToken stop)
    {
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(stop);
        patience.CancelAfter(TimeSpan.FromSeconds(5));
        try
        {
            client.NoDelay = true;
            var stream = client.GetStream();
            if (await WebSocketGreeting.Answer(stream, patience.Token))
            {
                var socket = WebSocket.CreateFromStream(stream, new WebSocketCreationOptions { IsServer = true, KeepAliveInterval = TimeSpan.FromSeconds(5) });
                await Serve(new SocketLink(client.Client.RemoteEndPoint!.ToString()!, socket, this), stop);
            }
        }
        catch (Exception error) when (error is IOException or SocketException or OperationCanceledException or ObjectDisposedException)
        {
            // Whoever asked has gone or never spoke the protocol: there is nobody to tell.
        }
        finally
        {
            client.Dispose();
        }
    }

    private async Task Serve(SocketLink link, CancellationToken stop)
    {
        links[link] = true;
        events.Enqueue(new(EventKind.Opened, link, null, 0));
        try
        {
            await link.Receive(stop);
        }
        finally
        {
            links.TryRemove(link, out _);
            link.Close();
            events.Enqueue(new(EventKind.Closed, link, null, 0));
        }
    }

    private readonly record struct Event(EventKind Kind, SocketLink Link, byte[]? Buffer, int Length);

    private sealed class SocketLink(string address, WebSocket socket, WebSocketTransport transport) : Link
    {
        private readonly ConcurrentQueue<(byte[] Buffer, int Length)> waiting = new();
        private int isSending;
        private int isClosed;

        public override string Address => address;

        public override bool TakesUnreliable => waiting.IsEmpty && isSending == 0;

        public override void Send(ReadOnlySpan<byte> data, Channel channel)
        {
            if (isClosed == 1)
                return;

            var buffer = ArrayPool<byte>.Shared.Rent(data.Length);
            data.CopyTo(buffer);
            waiting.Enqueue((buffer, data.Length));
            if (Interlocked.Exchange(ref isSending, 1) == 0)
                _ = Task.Run(SendWaiting);
        }

        public override void Close()
        {
            if (Interlocked.Exchange(ref isClosed, 1) == 0)
                socket.Abort();
        }

        public async Task Receive(CancellationToken stop)
        {
            var buffer = ArrayPool<byte>.Shared.Rent(4096);
            var length = 0;
            try
            {
                while (isClosed == 0)
                {
                    if (length == buffer.Length)
                        buffer = Grow(buffer);

                    var part = await socket.ReceiveAsync(buffer.AsMemory(length), stop);
                    if (part.MessageType != WebSocketMessageType.Binary)
                        return;

                    length += part.Count;
                    if (length > LargestMessage || transport.events.Count > MostWaiting)
                        return;

                    if (!part.EndOfMessage)
                        continue;

                    transport.events.Enqueue(new(EventKind.Received, this, buffer, length));
                    buffer = ArrayPool<byte>.Shared.Rent(4096);
                    length = 0;
                }
            }
            catch (Exception error) when (error is WebSocketException or OperationCanceledException or IOException or ObjectDisposedException)
            {
                // The link is over; its owner hears of that alone.
            }
            finally
            {
                ArrayPool<byte>.Shared.Return(buffer);
            }
        }

        private static byte[] Grow(byte[] buffer)
        {
            var larger = ArrayPool<byte>.Shared.Rent(buffer.Length * 2);
            buffer.CopyTo(larger, 0);
            ArrayPool<byte>.Shared.Return(buffer);
            return larger;
        }

        private async Task SendWaiting()
        {
            try
            {
                do
                {
                    while (waiting.TryDequeue(out var next))
                    {
                        await socket.SendAsync(next.Buffer.AsMemory(0, next.Length), WebSocketMessageType.Binary, true, CancellationToken.None);
                        ArrayPool<byte>.Shared.Return(next.Buffer);
                    }

                    isSending = 0;
                }
                while (!waiting.IsEmpty && Interlocked.Exchange(ref isSending, 1) == 0);
            }
            catch (Exception error) when (error is WebSocketException or InvalidOperationException or IOException or ObjectDisposedException)
            {
                Close();
            }
        }
    }
}
