using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using Borvane.Engine;
using Borvane.Game.Core;

namespace Borvane.Tests.Game;

public sealed class NtpTimeProviderTests : IDisposable
{
    private static readonly DateTime Noon = new(2030, 6, 1, 12, 0, 0, DateTimeKind.Utc);

    private readonly World world = new(new WorldOptions { StartUtc = Noon });
    private readonly UdpClient server = new(new IPEndPoint(IPAddress.Loopback, 0));

    public void Dispose()
    {
        world.Dispose();
        server.Dispose();
    }

    [Fact]
    public async Task A_slow_clock_is_corrected()
    {
        // A long timeout, as the machine may be busy with the other tests.
        var port = ((IPEndPoint)server.Client.LocalEndPoint!).Port;
        var time = world.Run(() => new NtpTimeProvider("127.0.0.1", port) { Patience = TimeSpan.FromMinutes(1) });
        var synchronized = world.Run(time.Synchronize);
        var request = await server.ReceiveAsync(TestContext.Current.CancellationToken);
        var response = new byte[48];
        foreach (var place in (int[])[32, 40])
            BinaryPrimitives.WriteUInt32BigEndian(response.AsSpan(place), (uint)(Noon.AddSeconds(90) - new DateTime(1900, 1, 1)).TotalSeconds);

        await server.SendAsync(response, request.RemoteEndPoint, TestContext.Current.CancellationToken);
        while (!synchronized.IsCompleted)
            world.Step(0);

        Assert.True(time.IsSynchronized);
        Assert.Equal(Noon.AddSeconds(90), time.GetUtcNowDateTime(), TimeSpan.FromMilliseconds(1));
    }

    [Fact]
    public void Without_a_time_server_the_clock_is_not_changed()
    {
        var time = world.Run(() => new NtpTimeProvider(""));

        Assert.True(world.Run(time.Synchronize).IsCompletedSuccessfully);
        Assert.Equal((false, Noon), (time.IsSynchronized, time.GetUtcNowDateTime()));
    }
}
