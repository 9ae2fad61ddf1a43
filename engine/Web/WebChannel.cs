using System.Net.WebSockets;
using System.Threading.Channels;

namespace Borvane.Engine;

/// <summary>
/// A WebSocket connection to a server, for frames in both directions. Raises events on the world's thread. Disposing it returns at
/// once, and closes the connection after the last frame was sent.
/// </summary>
public interface IWebChannel : IDisposable
{
    bool IsOpen { get; }

    /// <summary>Raised once, when frames can be sent.</summary>
    event Action? Opened;

    event Action<byte[]>? Received;

    /// <summary>Raised once, when the connection has ended by itself or could not be opened.</summary>
    event Action? Closed;

    void Open();

    void Send(byte[] frame);
}

/// <inheritdoc cref="IWebChannel"/>
public sealed class WebChannel(string address) : IWebChannel
{
    /// <summary>Bytes. A longer frame closes the connection.</summary>
    private const int LongestFrame = 1 << 20;

    // A silent server is pinged after this time, and has the same time to answer.
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(10);

    // The time to send the last frames and to close the connection.
    private static readonly TimeSpan TimeToClose = TimeSpan.FromSeconds(2);

    private readonly World world = World.Current;
    private readonly ClientWebSocket socket = new() { Options = { KeepAliveInterval = Patience, KeepAliveTimeout = Patience } };
    private readonly CancellationTokenSource ending = new();
    private readonly Channel<byte[]> waiting = Channel.CreateUnbounded<byte[]>();

    public event Action? Opened;

    public event Action<byte[]>? Received;

    public event Action? Closed;

    public bool IsOpen => socket.State == WebSocketState.Open;

    public void Open() => _ = Run();

    public void Send(byte[] frame) => waiting.Writer.TryWrite(frame);

    public void Dispose()
    {
        Opened = null;
        Received = null;
        Closed = null;
        waiting.Writer.TryComplete();
        ending.CancelAfter(TimeToClose);
    }

    private async Task Run()
    {
        using (socket)
        {
            try
            {
                await socket.ConnectAsync(new Uri(address), ending.Token).ConfigureAwait(false);
                world.Post(() => Opened?.Invoke());
                _ = Write();
                await Read().ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
            }
            catch (Exception error) when (error is WebSocketException or OperationCanceledException)
            {
                if (!ending.IsCancellationRequested)
                    world.Post(() => world.Log.Warning($"Can't connect to {address}: {error.Message}"));
            }
        }

        world.Post(() => Closed?.Invoke());
    }

    private async Task Write()
    {
        await foreach (var frame in waiting.Reader.ReadAllAsync(ending.Token).ConfigureAwait(false))
            await socket.SendAsync(frame, WebSocketMessageType.Binary, true, ending.Token).ConfigureAwait(false);

        // The server closes the connection in turn, which ends the reading. Closing it here could discard the last frames.
        await socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, ending.Token).ConfigureAwait(false);
    }

    private async Task Read()
    {
        var part = new byte[16 * 1024];
        using var frame = new MemoryStream();
        while (await socket.ReceiveAsync(part, ending.Token).ConfigureAwait(false) is { MessageType: not WebSocketMessageType.Close } received)
        {
            frame.Write(part, 0, received.Count);
            if (frame.Length > LongestFrame)
                return;

            if (!received.EndOfMessage)
                continue;

            var whole = frame.ToArray();
            frame.SetLength(0);
            world.Post(() => Received?.Invoke(whole));
        }
    }
}
