using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;

namespace Borvane.Game.Core;

/// <summary>The time of day, corrected by an NTP server.</summary>
public sealed class NtpTimeProvider(string ntpServerAddress, int port = 123)
{
    public const string APPLE_NTP_SERVER_ADDRESS = "time.apple.com";

    private const int PacketLength = 48;
    private const int ReceivedAt = 32;
    private const int AnsweredAt = 40;

    /// <summary>The first byte of a request: version 4, client mode.</summary>
    private const byte Question = 4 << 3 | 3;

    private static readonly DateTime Era = new(1900, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    private readonly World world = World.Current;
    private TimeSpan offset;

    /// <summary>The timeout of a request.</summary>
    public TimeSpan Patience { get; init; } = TimeSpan.FromSeconds(3);

    public bool IsSynchronized => offset != TimeSpan.Zero;

    public DateTime LastSynchronization { get; set; }

    public DateTime GetUtcNowDateTime() => world.Clock.UtcNow + offset;

    /// <summary>Asks the server for the time. It never throws: without an answer, this computer's clock is used uncorrected.</summary>
    public async Task Synchronize()
    {
        offset = TimeSpan.Zero;
        if (ntpServerAddress.Length == 0)
        {
            world.Log.Warning("@@ => [NTPTimeProvider] Server Address Not Available");
            return;
        }

        try
        {
            offset = await AskForOffset();
            LastSynchronization = world.Clock.UtcNow;
            world.Log.Warning($"@@ => [NTPTimeProvider] NTP synchronized with offset {offset} at {LastSynchronization}");
        }
        catch (Exception error) when (error is SocketException or OperationCanceledException or InvalidDataException)
        {
            world.Log.Warning($"@@ => [NTPTimeProvider] Failed to connect to {ntpServerAddress} to get time offset");
        }
    }

    private async Task<TimeSpan> AskForOffset()
    {
        using var patience = new CancellationTokenSource(Patience);
        var addresses = await Dns.GetHostAddressesAsync(ntpServerAddress, AddressFamily.InterNetwork, patience.Token);
        using var client = new UdpClient();
        client.Connect(addresses[0], port);
        var question = new byte[PacketLength];
        question[0] = Question;
        var asked = world.Clock.UtcNow;
        await client.SendAsync(question, patience.Token);
        var answer = (await client.ReceiveAsync(patience.Token)).Buffer;
        var heard = world.Clock.UtcNow;
        if (answer.Length < PacketLength)
            throw new InvalidDataException("The time server's answer is cut short.");

        // Assumes that the request and the answer took equally long.
        return ((ReadTime(answer, ReceivedAt) - asked) + (ReadTime(answer, AnsweredAt) - heard)) / 2;
    }

    /// <summary>Reads seconds since 1900 in 32 bits, and their fraction in another 32.</summary>
    private static DateTime ReadTime(byte[] answer, int place) =>
        Era.AddSeconds(BinaryPrimitives.ReadUInt64BigEndian(answer.AsSpan(place)) / (double)(1L << 32));
}
