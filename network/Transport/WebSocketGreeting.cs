using System.Security.Cryptography;
using System.Text;

namespace Borvane.Network;

/// <summary>The server's side of the WebSocket handshake.</summary>
internal static class WebSocketGreeting
{
    private const int LongestRequest = 4096;

    /// <summary>Reads the request and accepts it. False when it is not a request for a WebSocket.</summary>
    public static async Task<bool> Answer(Stream stream, CancellationToken stop)
    {
        var request = await ReadHead(stream, stop);
        var key = request.Split("\r\n")
            .Select(line => line.Split(':', 2))
            .FirstOrDefault(header => header.Length == 2 && header[0].Equals("Sec-WebSocket-Key", StringComparison.OrdinalIgnoreCase))?[1].Trim();
        if (!request.StartsWith("GET ", StringComparison.Ordinal) || key is null)
        {
            await stream.WriteAsync("HTTP/1.1 400 Bad Request\r\nConnection: close\r\n\r\n"u8.ToArray(), stop);
            return false;
        }

        // The WebSocket protocol defines this constant.
        var accept = Convert.ToBase64String(SHA1.HashData(Encoding.ASCII.GetBytes(key + "258EAFA5-E914-47DA-95CA-C5AB0DC85B11")));
        await stream.WriteAsync(
            Encoding.ASCII.GetBytes($"HTTP/1.1 101 Switching Protocols\r\nUpgrade: websocket\r\nConnection: Upgrade\r\nSec-WebSocket-Accept: {accept}\r\n\r\n"),
            stop);
        return true;
    }

    private static async Task<string> ReadHead(Stream stream, CancellationToken stop)
    {
        var head = new StringBuilder();
        var one = new byte[1];
        // One byte at a time, because what follows the head belongs to the WebSocket already.
        while (head.Length < LongestRequest && await stream.ReadAsync(one, stop) == 1)
        {
            head.Append((char)one[0]);
            if (one[0] == '\n' && head.Length >= 4 && head[^4] == '\r' && head[^3] == '\n' && head[^2] == '\r')
                break;
        }

        return head.ToString();
    }
}
