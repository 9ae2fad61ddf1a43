using System.Net;
using System.Net.Sockets;
using Borvane.Client.Match;

namespace Borvane.Tests.Game;

public sealed class LocalMatchServerTests
{
    [Fact]
    public async Task A_server_of_ones_own_listens_and_ends_with_the_game()
    {
        var server = new LocalMatchServer(21_770);
        using (server)
        {
            await server.Listening;
            Assert.False(CanBind(server.Port));
        }

        await server.Ended;
        Assert.True(CanBind(server.Port));
    }

    private static bool CanBind(int port)
    {
        using var socket = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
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
