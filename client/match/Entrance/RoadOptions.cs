using System.Globalization;
using Borvane.Game.Core;

namespace Borvane.Client.Match.Entrance;

/// <summary>What the command line says about the way to the match server.</summary>
public sealed record RoadOptions
{
    /// <summary>As <see cref="CommandLineHelper.RefuseUnknown"/> takes them.</summary>
    public static readonly string[] Known = ["--connect HOST:PORT", "--transport websocket", "--round-trip MILLISECONDS", "--loss PERCENT"];

    /// <summary>The server of "--connect HOST:PORT"; none plays on this machine's own.</summary>
    public ServerAddress? Server { get; init; }

    /// <summary>That of "--transport websocket".</summary>
    public TransportType Transport { get; init; } = TransportType.Datagram;

    /// <summary>How bad the way is: "--round-trip MS" and "--loss PERCENT".</summary>
    public LinkConditions Conditions { get; init; } = LinkConditions.Perfect;

    /// <summary>Throws an argument exception that says how an option reads.</summary>
    public static RoadOptions Read() => new()
    {
        Server = ReadServer(),
        Transport = ReadTransport(),
        Conditions = new LinkConditions(ReadNumber("--round-trip", 10_000), ReadNumber("--loss", 90) / 100),
    };

    /// <summary>Hands them to whoever builds the connection.</summary>
    public void Apply()
    {
        ServiceLocator.Register(this);
        if (Transport != TransportType.Datagram)
            ServiceLocator.Resolve<TransportModel>().SetTransport(Transport);

        if (Conditions != LinkConditions.Perfect)
            ServiceLocator.Register(Worsen(new TransportSet()));
    }

    /// <summary>Makes the client's way over these roads as bad as it is to be.</summary>
    public TransportSet Worsen(TransportSet roads)
    {
        if (Conditions == LinkConditions.Perfect)
            return roads;

        var datagram = roads.Datagram;
        var websocket = roads.Websocket;
        roads.Datagram = () => new ConditionedTransport(datagram(), Conditions);
        roads.Websocket = isSecure => new ConditionedTransport(websocket(isSecure), Conditions);
        return roads;
    }

    private static ServerAddress? ReadServer()
    {
        if (!CommandLineHelper.TryCommandLineArg("--connect", out var value))
            return null;

        return value?.LastIndexOf(':') is > 0 and var colon && ushort.TryParse(value[(colon + 1)..], out var port) && port > 0
            ? new(value[..colon], port)
            : throw new ArgumentException("--connect needs a host and a port, as in --connect 192.168.0.5:7770");
    }

    private static TransportType ReadTransport()
    {
        if (!CommandLineHelper.TryCommandLineArg("--transport", out var value))
            return TransportType.Datagram;

        return value switch
        {
            "websocket" => TransportType.Websocket,
            "datagram" => TransportType.Datagram,
            _ => throw new ArgumentException("--transport takes websocket or datagram"),
        };
    }

    private static double ReadNumber(string name, double atMost)
    {
        if (!CommandLineHelper.TryCommandLineArg(name, out var value))
            return 0;

        return double.TryParse(value, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) && number >= 0 && number <= atMost
            ? number
            : throw new ArgumentException($"{name} takes a number from 0 to {atMost}");
    }
}
