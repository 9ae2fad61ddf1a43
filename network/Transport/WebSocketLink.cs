using System.Buffers;
using System.Collections.Concurrent;
using System.Net.WebSockets;

namespace Borvane.Network;

internal enum WebSocketEventKind
{
    Opened,
    Received,
    Closed,
}

/// <summary>An event that the thread of a WebSocket passes to the world's thread.</summary>
internal readonly record struct WebSocketEvent(WebSocketEventKind Kind, WebSocketLink Link, byte[]? Buffer = null, int Length = 0);

/// <summary>One WebSocket. It is read and written on other threads than the world's.</summary>
internal sealed class WebSocketLink(string address, WebSocket socket, ConcurrentQueue<WebSocketEvent> events, int largestMessage) : Link
{
    /// <summary>The packets of one tick, of which the poses come last. More wait only when the peer can't keep up.</summary>
    private const int MostOfATick = 8;

    private readonly ConcurrentQueue<(byte[] Buffer, int Length)> unsent = new();
    private int unread;
    private int isSending;
    private int isClosed;

    public override string Address => address;

    public override bool TakesUnreliable => unsent.Count < MostOfATick;

    public override void Send(ReadOnlySpan<byte> data, Channel channel)
    {
        if (isClosed == 1)
            return;

        if (unsent.Count >= MostWaiting)
        {
            Close();
            return;
        }

        unsent.Enqueue(Copy(data));
        if (Interlocked.Exchange(ref isSending, 1) == 0)
            _ = Task.Run(SendWaiting);
    }

    public override void Close()
    {
        if (Interlocked.Exchange(ref isClosed, 1) == 0)
            socket.Abort();
    }

    /// <summary>Call this when the world's thread has taken a message.</summary>
    public void HasRead() => Interlocked.Decrement(ref unread);

    /// <summary>Receives messages until the link is closed, or until the peer sends more than can be processed.</summary>
    public async Task Receive(CancellationToken stop)
    {
        var buffer = ArrayPool<byte>.Shared.Rent(4096);
        var length = 0;
        try
        {
            while (isClosed == 0 && length <= largestMessage && unread < MostWaiting)
            {
                if (length == buffer.Length)
                    buffer = Grow(buffer);

                var part = await socket.ReceiveAsync(buffer.AsMemory(length), stop);
                if (part.MessageType != WebSocketMessageType.Binary)
                    return;

                length += part.Count;
                if (!part.EndOfMessage)
                    continue;

                var message = Copy(buffer.AsSpan(0, length));
                Interlocked.Increment(ref unread);
                events.Enqueue(new(WebSocketEventKind.Received, this, message.Buffer, message.Length));
                length = 0;
            }
        }
        catch (Exception error) when (error is WebSocketException or OperationCanceledException or IOException or ObjectDisposedException)
        {
            // The connection has ended, which the caller reports.
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(buffer);
        }
    }

    private static (byte[] Buffer, int Length) Copy(ReadOnlySpan<byte> data)
    {
        var buffer = ArrayPool<byte>.Shared.Rent(data.Length);
        data.CopyTo(buffer);
        return (buffer, data.Length);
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
                while (unsent.TryDequeue(out var next))
                {
                    await socket.SendAsync(next.Buffer.AsMemory(0, next.Length), WebSocketMessageType.Binary, true, CancellationToken.None);
                    ArrayPool<byte>.Shared.Return(next.Buffer);
                }

                Interlocked.Exchange(ref isSending, 0);
            }
            while (!unsent.IsEmpty && Interlocked.Exchange(ref isSending, 1) == 0);
        }
        catch (Exception error) when (error is WebSocketException or InvalidOperationException or IOException or OperationCanceledException)
        {
            Close();
        }
    }
}
