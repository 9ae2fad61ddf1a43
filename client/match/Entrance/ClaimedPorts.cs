using System.Net;
using System.Net.Sockets;

namespace Borvane.Client.Match.Entrance;

/// <summary>
/// Reserves two free ports for a match server: one for datagrams, and the next for websockets. Until this is disposed no other
/// game on this machine takes them, even before the server has opened them.
/// </summary>
public sealed class ClaimedPorts : IDisposable
{
    private const int PortsToTry = 100;

    private readonly FileStream claim;

    private ClaimedPorts(int first, FileStream claim)
    {
        First = first;
        this.claim = claim;
    }

    public int First { get; }

    /// <summary>Reserves the first free pair from the given port up.</summary>
    public static ClaimedPorts From(int first)
    {
        for (var port = first; port < first + PortsToTry; port += 2)
        {
            if (TryLock(port) is not { } claim)
                continue;

            if (IsFree(port, ProtocolType.Udp) && IsFree(port + 1, ProtocolType.Tcp))
                return new(port, claim);

            claim.Dispose();
        }

        throw new InvalidOperationException($"No port from {first} to {first + PortsToTry} is free for a match server: close a program that uses one.");
    }

    public void Dispose() => claim.Dispose();

    private static FileStream? TryLock(int port)
    {
        try
        {
            var path = Path.Combine(Path.GetTempPath(), $"borvane-{port}.claim");
            return new(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None, bufferSize: 1, FileOptions.DeleteOnClose);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    private static bool IsFree(int port, ProtocolType protocol)
    {
        using var socket = new Socket(AddressFamily.InterNetwork, protocol == ProtocolType.Udp ? SocketType.Dgram : SocketType.Stream, protocol);
        try
        {
            socket.Bind(new IPEndPoint(IPAddress.Loopback, port));
            return true;
        }
        catch (SocketException)
        {
            return false;
        }
    }
}
